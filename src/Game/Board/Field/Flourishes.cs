using SparkVale.Engine;
using SparkVale.Game.Effects;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>What the board adds to some cues beyond their motion.</summary>
sealed class Flourishes(BoardStage stage) : Component
{
    protected override void OnCreated()
    {
        stage.Began += OnBegan;
        stage.Arrived += OnArrived;
    }

    protected override void OnDestroyed()
    {
        stage.Began -= OnBegan;
        stage.Arrived -= OnArrived;
    }

    void OnBegan(Cue cue)
    {
        if (cue.Preset.StartsWith("FlyEffect-", StringComparison.Ordinal)) LeaveLightStar(cue.View ?? stage.Stands(cue.From!));
        switch (cue.Preset)
        {
            case "Gift.OffItem":
                Motions.Play("_fillGiftEffect", [Spot.In(stage.FindPicture(cue.View!)!, Looks.GiftPlaces[cue.Part])]);
                break;
            case "FlyEffect-Bear":
                Picture(cue.View!)?.Show("bear-free");
                break;
            // They spin round each other now, and no longer rock.
            case "SuperStarEffect":
                foreach (var star in cue.Flying) stage.Calm(star);
                break;
            // Both chips lean; the pair is played for the first of them.
            case "SwapEffect.m_startMoveSettings" when cue.From!.Index < cue.To!.Index:
                if (cue.View is SuperElementView && stage.Stands(cue.To) is SuperElementView other)
                    Motions.Play("Super-Pair", [stage.Find(cue.View)!, stage.Find(other)!]);
                break;
        }
    }

    /// <summary>What flies to a counter does so without the flame at it, which flies by itself or goes out.</summary>
    void LeaveLightStar(BoardView? carrier)
    {
        if (carrier != null) Picture(carrier)?.Bare();
    }

    /// <summary>A lamp's flame stays with its chip and sets the cell alight.</summary>
    void OnArrived(Cue cue, BoardView target)
    {
        if (cue.Preset != "StarEffect-LampSmallStar" || stage.Find(target) is not { } thing) return;
        Picture(target)?.Surround("light-star-glow", new("light-star", 22, -17, Size: 0.82f));
        Motions.Play("m_smallStarFlyToElement", [thing]);
    }

    PiecedPicture? Picture(BoardView view) => stage.FindPicture(view)?.Get<PiecedPicture>();
}
