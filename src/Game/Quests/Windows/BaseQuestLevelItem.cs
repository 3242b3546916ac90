using SparkVale.Engine;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;
using SparkVale.MatchGame;

namespace SparkVale.Quests;

/// <summary>
/// A level as a round button, 68 wide, under the pictogram of its board: green while it can be played, amber with a tick when it is
/// won, grey with a padlock while it is closed. Add it to a node, then initialise it.
/// </summary>
public abstract class BaseQuestLevelItem : Component
{
    const float PictographLine = -64, MarkAt = 24, NumberSize = 26, NumberRoom = 52;

    static readonly SKSize pictographSize = new(54, 40);
    static readonly SKColor available = new(0x5F, 0x45, 0x8E), complete = new(0xA8, 0x62, 0x30), closedInk = new(0x5F, 0x50, 0x58);

    public QuestLevel LevelModel { get; private set; } = null!;
    public QuestType QuestType { get; private set; }

    /// <summary>The round face; tutorials point at it.</summary>
    public Node EnableLevel { get; private set; } = null!;

    /// <summary>Null while the level is closed, and for one that can't be read.</summary>
    public FieldPictograph? Pictograph { get; private set; }

    /// <summary>What stands on the button.</summary>
    protected abstract string Number { get; }

    /// <param name="isNeedShowPictograph">False for a level that is still closed.</param>
    public void Init(QuestLevel levelModel, QuestType questType, bool isNeedShowPictograph)
    {
        (LevelModel, QuestType) = (levelModel, questType);
        Node.Clear();
        EnableLevel = !isNeedShowPictograph ? Closed() : levelModel.IsDone ? Won() : Open();
        Pictograph = isNeedShowPictograph
            ? FieldPictographManager.GetPictographSprite(levelModel.ID, levelModel.IsDone ? complete : available, pictographSize) : null;
        if (Pictograph != null) Node.Add(new Node("pictograph", 0, PictographLine)).Add(Pictograph);
    }

    /// <summary>Only a level that can be played takes clicks.</summary>
    public abstract void OnClick();

    /// <summary>A level outside the story has no number there: its button sets its own.</summary>
    public LoadMatch3Game CreateMatchParam() => GameQuestsSingleton.NewEntry(LevelModel.ID, QuestType) with
    {
        Number = GameQuestsSingleton.Instance.QuestsManager.Config.NumberOf(LevelModel.ID),
        Stars = LevelModel.Stars,
        ShowExitToTownButton = LevelModel.ExitToTownButton,
        ShowPlayNextLevelButton = LevelModel.PlayNextLevelButton,
    };

    public void SendStartGameAnalytic() => Analytics.SendCityLevelEvent(CityEventCategory.StartGame, LevelModel.ID, State.Player);

    /// <summary>Closes the window and starts the level. A player without lives is offered some first.</summary>
    /// <param name="mayStart">Asked at the last moment: the window may have been open for long.</param>
    protected void Play(Action start, Func<bool>? mayStart = null)
    {
        Node.GetInAncestors<GameWindow>()?.Hide(); // first: on the way to the board all windows are destroyed
        if (State.Player.EnergyState.IsEnergyOver()) LifesUI.Open(bought: Start);
        else Start();

        void Start()
        {
            if (mayStart?.Invoke() == false) return;
            start();
            Tutorials.Tutorial.Trigger(Tutorials.Tutorial.Signal.QuestMatchGame);
            SendStartGameAnalytic();
        }
    }

    Node Open()
    {
        var key = Node.RoundKey(0, 0, "play", OnClick, Tone.Green).Node;
        var cap = key.Find("cap")!;
        cap.Clear();
        cap.Edged(Words.Plain(Number), 0, 0, NumberSize, NumberRoom, Buttons.Edge(Tone.Green));
        return key;
    }

    Node Won()
    {
        var face = Node.Put("key/amber-round", 0, 0).Node;
        face.Edged(Words.Plain(Number), 0, 0, NumberSize, NumberRoom, Buttons.Edge(Tone.Amber));
        face.Put("icon/done-40", MarkAt, MarkAt, size: 0.8f);
        return face;
    }

    Node Closed()
    {
        var face = Node.Put("key/grey-round-disabled", 0, 0).Node;
        face.Ink(Words.Plain(Number), 0, 0, NumberSize, NumberRoom, color: closedInk).Weight = Weight.Black;
        face.Put("icon/padlock-40", MarkAt, MarkAt, size: 0.8f);
        return face;
    }
}

/// <summary>A level of the story.</summary>
public sealed class QuestLevelItem : BaseQuestLevelItem
{
    static GameQuestsManager Story => GameQuestsSingleton.Instance.QuestsManager;

    protected override string Number => $"{Story.GetLevelNumber(LevelModel.ID)}";

    public void Init(QuestLevel level, QuestType type) => Init(level, type, isNeedShowPictograph: true);

    public override void OnClick() => Play(() => Story.StartMatch3(LevelModel));
}
