using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Ui;
using SparkVale.TownMap.Signs;
using SparkVale.Tutorials;

namespace SparkVale.Quests;

/// <summary>The quest's star, with how many of its levels are won. When all are, a click sends their stars into it, and then calls back.</summary>
public sealed class PopupQuestTouch() : StoryPopup("Quest", "icon/star", FollowingButtonType.Star)
{
    /// <summary>Seconds between two stars, and from the last one's arrival until the bubble bursts.</summary>
    const float StarsApart = 0.2f, Full = 0.2f;

    const float StarSize = 0.7f;

    int done, total;
    Node? sparks;

    public string LevelsCount { get; private set; } = "";

    /// <summary>From the click until the bubble has burst.</summary>
    public bool IsStarFly { get; private set; }

    public void SetLevels(int doneLevels, int totalLevels)
    {
        done = doneLevels;
        total = totalLevels;
        LevelsCount = $"{doneLevels}/{totalLevels}";
        PopupVisible!.SetShowParticles(done == total);
    }

    protected override void Build(Node node)
    {
        base.Build(node);
        var count = new Words(() => LevelsCount);
        var open = Body!.Badge(count, Shoulder.X, Shoulder.Y);
        sparks = Body!.Add(new Node("ready"));
        sparks.Badge(count, Shoulder.X, Shoulder.Y, isGreen: true);
        Motions.Play("Popup.Ready", [sparks]);
        node.Add(new Watch(Dress));
        Dress();

        void Dress() => (open.IsActive, sparks.IsActive) = (done < total, done >= total);
    }

    protected override void Act()
    {
        if (IsStarFly) return;
        if (done >= total) GameQuestsSingleton.Instance.QuestObjects.Run(FillAndAct(), rescue: base.Act);
        else if (!Tutorial.StartInfinityTutorial(Tutorial.Type.StarAlert)) Tutorial.PointAgain();
    }

    /// <summary>The player has their hands free again when the quest goes on.</summary>
    IEnumerable<Wait> FillAndAct()
    {
        yield return Wait.Run(FlyStars());
        base.Act();
    }

    IEnumerable<Wait> FlyStars()
    {
        using var touches = TouchLocker.Lock("stars");
        var (body, mouth) = (Body, Body?.Add(new Node("mouth", 0, IconY)));
        var stars = new List<Node>();
        IsStarFly = true;
        try
        {
            for (int i = 0; i < total && mouth is { IsAlive: true }; i++)
            {
                stars.Add(Launch(mouth));
                yield return Wait.Seconds(StarsApart);
            }
            yield return Wait.Until(() => stars.TrueForAll(static star => !star.IsAlive));
            yield return Wait.Seconds(Full);
            if (body is { IsAlive: true })
            {
                var burst = Motions.Play("Popup.pop_out", [body]);
                yield return Wait.Until(() => burst.IsOver);
                Hide();
                Node?.IsActive = false; // nothing is left to shrink away, and it can be made whole for the next quest
                Motions.TakeBack(body);
                Motions.Play("Popup.Idle", [body]);
            }
        }
        finally
        {
            IsStarFly = false;
            mouth?.Destroy();
            foreach (var star in stars) star.Destroy();
        }
    }

    Node Launch(Node mouth)
    {
        var from = Payouts.Instance.Find(RewardBase.Target.Stars)?.Node.WorldPosition ?? new(Scene.Size.Width / 2, 0);
        var star = Payouts.Instance.Sky.Put("icon/star", from.X, from.Y, StarSize).Node;
        GameQuestsSingleton.Instance.QuestObjects.HandOverStar();
        Motions.Play("Prize.Star", [star, mouth]).OnEnd(() =>
        {
            star.Destroy();
            if (Body is not { IsAlive: true } body) return;
            Motions.Play("Popup.pop_touch", [body]);
            Motions.Play("Prize.Arrive", [mouth]);
        });
        return star;
    }
}
