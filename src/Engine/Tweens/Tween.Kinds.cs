using System.Numerics;
using SparkVale.Foundation;

namespace SparkVale.Engine;

public sealed partial class Tween
{
    /// <summary>Waits, and completes. A delay before it only makes it longer.</summary>
    sealed class TweenDelay(float time) : Base(time, 0)
    {
        private protected override void Step(float passed)
        {
            RunningTime += passed;
            if (RunningTime >= Length) Complete();
        }
    }

    /// <summary>Animates a number: by default linearly from 0 to 1.</summary>
    public sealed class TweenValue : Base
    {
        float start, end = 1;
        Action<float>? onUpdate;

        internal TweenValue(float time, float delay) : base(time, delay) => Ease(EaseType.linear);

        public TweenValue From(float value) { start = value; return this; }
        public TweenValue To(float value) { end = value; return this; }
        public Base OnUpdate(Action<float>? callback) { onUpdate = callback; return this; }

        public override void Reset()
        {
            base.Reset();
            start = 0;
            end = 1;
            onUpdate = null;
        }

        private protected override void Apply(float part) => Log.Guard(onUpdate, easevalue = start + (end - start) * part);
    }

    /// <summary>A tween that changes a node. If the node is destroyed meanwhile, the tween runs on, so that its callbacks still come.</summary>
    public abstract class TweenThing : Base
    {
        bool isLost;

        private protected TweenThing(object target, float time, float delay) : base(time, delay, target) { }

        private protected abstract void Take(Node node);
        private protected abstract void Change(Node node, float part);

        private protected override void Init()
        {
            isLost = false;
            if (Node != null) Take(Node);
        }

        private protected override void Apply(float part)
        {
            if (Node is { IsAlive: true }) Change(Node, part);
            else if (!isLost)
            {
                isLost = true;
                Log.Warning($"target is null on {GetType().Name}");
            }
        }
    }

    /// <summary>
    /// Animates a position or a scale. Only the axes that were given are driven, so that others may change the rest meanwhile. A start or
    /// end that was not given is the node's value at the start.
    /// </summary>
    public abstract class TweenVector : TweenThing
    {
        float? startX, startY, endX, endY;
        Node? startNode, endNode;
        Vector2 start, end;
        Action<Vector2>? onUpdate;

        private protected TweenVector(object target, float time, float delay) : base(target, time, delay) { }

        bool DrivesX => startX != null || endX != null || HasNode;
        bool DrivesY => startY != null || endY != null || HasNode;
        bool HasNode => startNode != null || endNode != null;

        private protected bool IsGlobal { get; private set; }

        public TweenVector FromX(float x) { startX = x; return this; }
        public TweenVector FromY(float y) { startY = y; return this; }
        public TweenVector From(float x, float y) => FromX(x).FromY(y);
        public TweenVector From(Vector2 value) => From(value.X, value.Y);
        public TweenVector ToX(float x) { endX = x; return this; }
        public TweenVector ToY(float y) { endY = y; return this; }
        public TweenVector To(float x, float y) => ToX(x).ToY(y);
        public TweenVector To(Vector2 value) => To(value.X, value.Y);

        /// <summary>On both axes, from the value that another node has when the tween begins.</summary>
        public TweenVector From(Node other) { startNode = other; return this; }

        /// <summary>On both axes, to the value that another node has when the tween begins.</summary>
        public TweenVector To(Node other) { endNode = other; return this; }

        /// <summary>Whether some axis is driven by both.</summary>
        public bool CheckStop(TweenVector other) => other.DrivesX && DrivesX || other.DrivesY && DrivesY;

        /// <summary>Positions are in the parent's coordinates. This is the default.</summary>
        public TweenVector Local { get { IsGlobal = false; return this; } }

        /// <summary>Positions are on the canvas.</summary>
        public TweenVector Global { get { IsGlobal = true; return this; } }

        public Base OnUpdate(Action<Vector2>? callback) { onUpdate = callback; return this; }

        public override void Reset()
        {
            base.Reset();
            startX = startY = endX = endY = null;
            IsGlobal = false;
            onUpdate = null;
            (startNode, endNode) = (null, null);
        }

        private protected abstract Vector2 Get(Node node);
        private protected abstract void Set(Node node, Vector2 value);

        private protected override void Take(Node node)
        {
            var now = Get(node);
            (start, end) = (new(startX ?? now.X, startY ?? now.Y), new(endX ?? now.X, endY ?? now.Y));
            if (startNode != null) start = Get(startNode);
            if (endNode != null) end = Get(endNode);
        }

        private protected override void Change(Node node, float part)
        {
            var (now, next) = (Get(node), start + (end - start) * part);
            next = new(DrivesX ? next.X : now.X, DrivesY ? next.Y : now.Y);
            Log.Guard(onUpdate, next);
            Set(node, next);
        }

        internal override bool IsRivalOf(Base other) => other.GetType() == GetType() && CheckStop((TweenVector)other);
    }

    public sealed class TweenMove : TweenVector
    {
        bool snap;

        internal TweenMove(object target, float time, float delay) : base(target, time, delay) { }

        /// <summary>Rounds the position to whole points.</summary>
        public TweenMove Snap => SetSnap(true);
        public TweenMove SetSnap(bool isWanted) { snap = isWanted; return this; }

        private protected override Vector2 Get(Node node) => IsGlobal ? node.WorldPosition : node.Position;

        private protected override void Set(Node node, Vector2 value)
        {
            if (snap) value = new(MathF.Round(value.X), MathF.Round(value.Y));
            if (IsGlobal) node.WorldPosition = value;
            else node.Position = value;
        }
    }

    public sealed class TweenScale : TweenVector
    {
        internal TweenScale(object target, float time, float delay) : base(target, time, delay) { }

        private protected override Vector2 Get(Node node) => node.Scale;
        private protected override void Set(Node node, Vector2 value) => node.Scale = value;
    }

    /// <summary>Rotates a node the shorter way round, or moves it around a point.</summary>
    public sealed class TweenRotate : TweenThing
    {
        float? from, to;
        Node? startNode, endNode;
        float start, end, aroundAngle, turned;
        Vector2? aroundPoint;
        bool isGlobal;
        Action<float>? onUpdate;

        internal TweenRotate(object target, float time, float delay) : base(target, time, delay) { }

        bool DrivesAngle => from != null || to != null || startNode != null || endNode != null;

        public TweenRotate From(float degrees) { from = degrees; return this; }
        public TweenRotate To(float degrees) { to = degrees; return this; }

        /// <summary>From the angle that another node has when the tween begins.</summary>
        public TweenRotate From(Node other) { startNode = other; return this; }

        /// <summary>To the angle that another node has when the tween begins.</summary>
        public TweenRotate To(Node other) { endNode = other; return this; }

        /// <summary>Angles are against the parent. This is the default.</summary>
        public TweenRotate Local { get { isGlobal = false; return this; } }

        /// <summary>Angles are against the canvas.</summary>
        public TweenRotate Global { get { isGlobal = true; return this; } }

        public Base OnUpdate(Action<float>? callback) { onUpdate = callback; return this; }

        /// <param name="point">On the canvas.</param>
        public TweenRotate Around(Vector2 point, float degrees) { (aroundPoint, aroundAngle) = (point, degrees); return this; }

        /// <summary>Whether both drive the node's own angle.</summary>
        public bool CheckStop(TweenRotate other) => other.DrivesAngle && DrivesAngle;

        public override void Reset()
        {
            base.Reset();
            from = to = null;
            startNode = endNode = null;
            aroundPoint = null;
            isGlobal = false;
            onUpdate = null;
        }

        private protected override void Take(Node node)
        {
            turned = 0;
            (start, end) = (from ?? AngleOf(node), to ?? AngleOf(node));
            if (startNode != null) start = AngleOf(startNode);
            if (endNode != null) end = AngleOf(endNode);
            float straight = MathF.Abs(start - end), below = MathF.Abs(start - 360 - end), above = MathF.Abs(start - (end - 360));
            if (below < straight && below < above) start -= 360;
            else if (above < straight && above < below) end -= 360;
        }

        private protected override void Change(Node node, float part)
        {
            if (aroundPoint is { } point)
            {
                // By what was added since the last step, as others may move it too.
                float more = aroundAngle * part - turned;
                turned += more;
                node.WorldPosition = Vector2.Transform(node.WorldPosition, Matrix3x2.CreateRotation(more * MathF.PI / 180, point));
                node.Turn += more;
                return;
            }
            float degrees = DrivesAngle ? start + (end - start) * part : AngleOf(node);
            Log.Guard(onUpdate, degrees);
            node.Turn = degrees - Inherited(node);
        }

        /// <summary>From 0 to 360, however often the node has turned round.</summary>
        float AngleOf(Node node)
        {
            float angle = node.Turn + Inherited(node);
            return angle - 360 * MathF.Floor(angle / 360);
        }

        /// <summary>What its ancestors add to the node's angle, where that counts.</summary>
        float Inherited(Node node) => isGlobal && node.Parent is { } parent ? parent.Turn + Inherited(parent) : 0;

        internal override bool IsRivalOf(Base other) => other is TweenRotate rotate && CheckStop(rotate);
    }
}
