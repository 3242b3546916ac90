/*
 * Turns a citizen's state and direction into the picture that their Figure draws. OnLateFrame
 * picks action and side, sets the picture and then advances the frame clock, which a change of
 * state puts back to 0. LookAtBuilding only turns the model; the next late frame in sight shows
 * it.
 */
using SparkVale.Engine;
using SparkVale.TownMap;

namespace SparkVale.Citizens;

public enum SpriteAction { Work, Walk, Tap }

public enum SpriteSide { Front, Back }

/// <summary>Picks a citizen's picture from what they do and where they look. Out of sight its clock stands still.</summary>
public class MinionDirectionLogic(MinionMoveModel model) : Component, ILateFrame
{
    MoveState previousState = MoveState.Sleep;
    SpriteAction action = SpriteAction.Walk;
    float currentFrame;

    protected MinionMoveModel Model => model;

    public void LookAtBuilding(MapObject target)
    {
        // Rows decide before columns: for a building at Y 4 with 2 rows, row 3 turns them up the
        // rows, row 6 down, and rows 4 and 5 leave it to the column.
        var (row, column) = MapMinionNavigation.NavCell2MapCell2(model.Minion.Row, model.Minion.Column);
        if (row < target.Y) model.UpdateDirection(0, 1);
        else if (row >= target.Y + target.Kind.Rows) model.UpdateDirection(0, -1);
        else model.UpdateDirection(column < target.X ? 1 : -1, 0);
    }

    public void OnLateFrame(float seconds)
    {
        if (!model.Sprite.IsInSight) return;
        var state = model.State;
        // Sleep keeps the last action, so a sleeper shows the first picture of what they did
        // before.
        action = state switch
        {
            MoveState.Travel => SpriteAction.Walk,
            MoveState.Talk => SpriteAction.Tap,
            MoveState.Work => SpriteAction.Work,
            _ => action,
        };
        if (state != previousState) (previousState, currentFrame) = (state, 0);

        bool isBack = model.Direction is MinionDirection.North or MinionDirection.NorthEast or MinionDirection.East or MinionDirection.NorthWest;
        string[] frames = model.Template.PicturesOf(action, isBack ? SpriteSide.Back : SpriteSide.Front);
        if (action != SpriteAction.Work || !model.Template.BlockWork)
            model.Sprite.Picture = frames[state == MoveState.Sleep ? 0 : (int)currentFrame];
        // Mirroring lets two drawn sides serve more directions: the back for NorthWest, the front
        // for SouthEast.
        model.Sprite.FlipX = model.Direction is MinionDirection.NorthWest or MinionDirection.SouthEast;

        currentFrame += model.Template.FrameSpeed * seconds;
        // Wrapping here keeps the next index inside the array: with 4 walking pictures, 4.3
        // becomes 0.3.
        if (currentFrame < frames.Length) return;
        // The first frames of work take up the tool, and play once.
        currentFrame = (state != MoveState.Work ? currentFrame : frames.Length == 5 ? 1 : 2) % frames.Length;
    }
}
