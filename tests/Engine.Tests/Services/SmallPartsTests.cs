/*
 * Checks the object and prefab pools, the name functions, the search for a child, interface sounds
 * and reading time. The prefab tests put a maker into Templates under a name and then ask the pool
 * manager for nodes of that name, so the maker has to be there first. Nodes in a pool hang below a
 * shelf node, and counting its children shows how many were made or thrown away. The name, search
 * and reading tests only compare results.
 */
namespace SparkVale.Engine.Tests.Services;

public sealed class SmallPartsTests : SceneTest
{
    sealed class Item(int number) : IPoolable
    {
        public int Number => number;
        public bool IsInUse { get; private set; }
        public void Init() => IsInUse = true;
        public void Release() => IsInUse = false;
    }

    [Fact]
    public void Plain_objects_come_back_last_in_first_out()
    {
        int made = 0;
        var pool = new ObjectsPool<Item>(() => new(++made), baseSize: 2);
        Item[] taken = [pool.Get(), pool.Get(), pool.Get()];
        // The pool makes 1 and 2 in advance and lends the later one first; the third Get finds it
        // empty and makes 3. An item that Get had not initialised would drop out through the
        // filter.
        Assert.Equal([2, 1, 3], taken.Where(item => item.IsInUse).Select(item => item.Number));
        pool.Put(taken[1]);
        Assert.False(taken[1].IsInUse);
        Assert.Same(taken[1], pool.Get());
    }

    [Fact]
    public void A_cleared_pool_stays_registered_and_takes_nothing_back_from_before()
    {
        Templates.Add("Puff", () => new Node("puff"));
        var pools = PrefabPoolManager.Instance;
        pools.ResizePoolRow("Puff", 3);
        Assert.Null(pools.GetPool("Puff"));
        var pool = pools.CreatePool("Puff", 2);
        Assert.Same(pool, pools.CreatePool("Puff", 9));
        pools.ResizePoolRow("Puff", 3);
        // Two from CreatePool and three from the last ResizePoolRow. The 9 adds nothing, because a
        // name that has a pool gets that same pool back.
        Assert.Equal(5, pools.Node.Children.Count);

        var lent = pools.GetFree("Puff");
        pools.ClearPool("Puff");
        // The node was lent before the clear, so giving it back must not bring it onto the emptied
        // shelf.
        pools.RemoveInstance(lent);
        Assert.Empty(pools.Node.Children);
        Assert.True(pools.GetPool("Puff")!.GetFree().IsAlive);
    }

    [Fact]
    public void A_pool_for_the_start_is_filled_once_and_goes_with_all_others()
    {
        Templates.Add("Puff", () => new Node("puff"));
        var pools = PrefabPoolManager.Instance;
        pools.CreateStartPool("Puff", 4);
        // The pool exists by now, so this adds nothing; otherwise there would be 8 nodes.
        pools.CreateStartPool("Puff", 4);
        Assert.Equal(4, pools.Node.Children.Count);
        pools.ClearAll();
        Advance(Frame);
        Assert.Equal((0, null), (pools.Node.Children.Count, pools.GetPool("Puff")));
    }

    sealed class Spark : Component, IPoolObject
    {
        public PrefabPool? Pool { get; set; }
        public string Told { get; private set; } = "";
        public void POGet() => Tell("get");
        public void POReset() => Tell("reset");
        /// <summary>
        /// Notes the state of the node during the call, so that Told shows the order of calls and
        /// what was visible at each.
        /// </summary>
        void Tell(string what) => Told += Node.IsActive ? $"{what} in sight, " : $"{what}, ";
    }

    [Fact]
    public void A_node_goes_back_to_the_pool_that_it_names_and_a_stranger_to_none()
    {
        Templates.Add("Spark", () => new Node("spark").Add(new Spark()).Node);
        var (pools, shelf) = (PrefabPoolManager.Instance, Add());
        var own = new PrefabPool("Spark", resize: 12, max: 20, shelf);
        Node[] lent = [.. Enumerable.Range(0, 13).Select(_ => own.GetFree())];
        // Thirteen requests at 12 nodes a time take two batches. Their 24 nodes go beyond max: 20,
        // so max is no limit on how many are made here.
        Assert.Equal(24, shelf.Children.Count);

        lent[0].SetParent(Scene.Root);
        lent[0].IsActive = true;
        Assert.True(pools.RemoveInstance(lent[0].Get<Spark>()!));
        Assert.Equal((pools.Node, false), (lent[0].Parent, lent[0].IsActive));
        // The get comes while the node is still hidden, and the last reset before it is hidden
        // again. A component can thus prepare itself unseen and still finds an active node when it
        // resets.
        Assert.Equal("reset in sight, get, reset in sight, ", lent[0].Get<Spark>()!.Told);
        Assert.Same(own.Prefab, pools.GetFree<Spark>("Spark")!.Pool!.Prefab);
        // Without a pool the node has nowhere to go, and the answer is false. The shelf has no
        // pool object at all and is refused with an exception.
        lent[1].Get<Spark>()!.Pool = null;
        Assert.False(pools.RemoveInstance(lent[1]));
        Assert.Throws<ArgumentException>(() => pools.RemoveInstance(shelf));
    }

    /// <summary>
    /// A run of capitals breaks before its last one, as in XML and File. A digit stays with the
    /// letters before it, and a hyphen turns into the one underscore, with no second for the
    /// capital after it.
    /// </summary>
    [Theory]
    [InlineData("myValue", "my_value"), InlineData("XMLFile", "xml_file"), InlineData("a-B", "a_b")]
    [InlineData("Level2B", "level2_b"), InlineData("", "")]
    public void Names_are_written_with_underscores(string name, string expected) => Assert.Equal(expected, name.Underscore());

    [Theory]
    [InlineData("tree12", "tree"), InlineData("123", ""), InlineData("a1b", "a1b")]
    public void Only_the_last_digits_are_cut_off(string name, string expected) => Assert.Equal(expected, name.WithoutTrailingNumbers());

    [Fact]
    public void A_child_is_searched_depth_first_or_not_below_at_all()
    {
        var root = Add();
        Node deep = root.Add(new Node("a")).Add(new Node("x")), near = root.Add(new Node("x"));
        // All that lies below "a" is searched before the next child, so the deep "x" wins over the
        // near one.
        Assert.Equal((deep, near), (root.GetChildByName("x", recursively: true), root.GetChildByName("x", recursively: false)));
    }

    [Fact]
    public void Sounds_follow_a_click_and_the_enabling_of_a_node()
    {
        var heard = new List<string>();
        Scene.Root.Get<Motions>()!.Sound = (name, _) => heard.Add(name);
        var node = Add();
        var chime = node.Add(new UISimplePlaySound { SoundOnClick = "chime" });
        var button = node.Add(new Button(default));
        node.Add(new UISoundPlay("knock"));
        Advance(Frame);
        UISimpleBase.SetActiveButtons(false, chime);
        UISimpleBase.SetActiveButtons(true, chime);
        Advance(Frame);
        // No frame follows, so whatever the click sets off must be heard within this call.
        button.Click();
        Assert.Equal(["chime", "chime", "knock"], heard);
    }

    /// <summary>
    /// Ten words get 4 seconds, or 0.4 each. At that rate two words need 0.8, so the least time of
    /// 1 holds; a dash counted as a word would make it 1.2.
    /// </summary>
    [Theory, InlineData("Nothing matches here. We shall give it a little shake.", 4), InlineData("Жизнь — одна.", 1), InlineData("", 1)]
    public void A_text_stays_as_long_as_its_words_need_and_a_short_one_for_the_least_time(string text, float seconds) =>
        Assert.Equal(seconds, Reading.Time(text, least: 1));
}
