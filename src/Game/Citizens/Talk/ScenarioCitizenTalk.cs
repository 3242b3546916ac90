using SparkVale.Engine;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>The speech of one of the story's people. They stop to speak.</summary>
public sealed class ScenarioCitizenTalk(Town town, ScenarioCitizen citizen) : Speaker(town, citizen.CharName)
{
    MinionMoveModel Model => citizen.Model;

    protected override SignPost? Post => Model is { IsShown: true, TouchLock: false } ? citizen.Popups : null;
    protected override float Foot => Model.Node.WorldPosition.Y;

    /// <summary>Who is at work doesn't let themselves be disturbed.</summary>
    public bool Answers =>
        Post != null && AreTalksAllowed && !citizen.HasQuestOrDesirePopup && Model.State is (MoveState.Travel or MoveState.Talk);

    public override void OnClick()
    {
        if (!Answers) return;
        SayNextPhrase();
        Bounce(Model.Sprite.Node);
    }

    protected override void OnSpoken() => citizen.MoveLogic.Talk();

    /// <summary>The least answer to a click.</summary>
    public static void Bounce(Node figure)
    {
        Tween.Stop<Tween.TweenScale>(null, figure); // who has just come out of a door goes on fading in
        Tween.Scale(figure, time: 0.075f, delay: 0.03f).To(0.7f, 1.1f).OnComplete(() => Tween.Scale(figure, time: 0.1f).To(1, 1).Start()).Start();
    }
}
