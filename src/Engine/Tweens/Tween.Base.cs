using SparkVale.Foundation;

namespace SparkVale.Engine;

public sealed partial class Tween
{
    /// <summary>What all tweens have in common. Each setting returns the tween itself, so that they can be chained.</summary>
    public abstract partial class Base
    {
        float percentage;
        bool reverse, useRealTime;
        LoopType looptype;
        Func<float, float> ease = Foundation.Ease.GetEaseFunction(EaseType.easeInOutQuad);
        string[] tags = [];
        object? target;
        Action? onStart, onUpdate, onComplete, onFinal;

        private protected Base(float time, float delay, object? target = null)
        {
            Length = time;
            RunningTime = -delay;
            Target(target);
        }

        public bool IsRunning { get; private set; }

        /// <summary>Its delay is not over yet.</summary>
        public bool IsDelayed => RunningTime < 0;

        /// <summary>The eased progress of the last step. A number's tween has the number here.</summary>
        public float easevalue { get; private protected set; }

        /// <summary>It is in the list of tweens that are stepped.</summary>
        internal bool IsListed { get; set; }

        /// <summary>The target's node, when the target is a node or a component.</summary>
        internal Node? Node { get; private set; }

        /// <summary>Seconds run in this pass; below zero while a delay remains.</summary>
        private protected float RunningTime { get; set; }

        /// <summary>Seconds of a pass.</summary>
        private protected float Length { get; private set; }

        // Settings

        public Base Time(float seconds) { Length = seconds; return this; }
        public Base Ease(EaseType type) => Ease(Foundation.Ease.GetEaseFunction(type));
        public Base Ease(Func<float, float> function) { ease = function; return this; }
        public Base Ease(Curve curve) => Ease(curve.At);

        public Base Once => SetLoop(LoopType.none);
        public Base Loop => SetLoop(LoopType.loop);
        public Base PingPong => SetLoop(LoopType.pingpong);
        public Base SetLoop(LoopType type) { looptype = type; return this; }

        /// <summary>Runs on real time, whatever the time scale.</summary>
        public Base RealTime { get { useRealTime = true; return this; } }

        public Base Tags(params string[] names) { tags = names; return this; }
        public Base Target(object? driven) { (target, Node) = (driven, NodeOf(driven)); return this; }

        /// <summary>Called when the delay is over: in Start itself when there is none.</summary>
        public Base OnStart(Action? callback) { onStart = callback; return this; }

        /// <summary>Called after each step.</summary>
        public Base OnUpdate(Action? callback) { onUpdate = callback; return this; }

        /// <summary>Called at the end of each pass, and never when the tween is stopped before.</summary>
        public Base OnComplete(Action? callback) { onComplete = callback; return this; }

        /// <summary>Called whenever it ends or is stopped, and again when a stopped tween is stopped once more.</summary>
        public Base OnFinal(Action? callback) { onFinal = callback; return this; }

        // Running

        public Base Start(object? driven) => Target(driven).Start();
        public Base Start(object? driven, float delay) => Target(driven).Start(delay);

        public Base Start(float delay)
        {
            RunningTime = -delay;
            return Start();
        }

        /// <summary>
        /// Starts it. The start values are read at once, or when the delay is over. One that was stopped midway still counts the time that it
        /// had run; <see cref="Start(float)"/> begins anew.
        /// </summary>
        public Base Start()
        {
            IsRunning = true;
            if (RunningTime >= 0) Begin();
            if (IsRunning) Instance.Add(this);
            return this;
        }

        public void Stop()
        {
            Log.Guard(onFinal);
            IsRunning = false;
        }

        /// <summary>Ends it without a callback, and gives it the settings of a new tween of half a second. Only its target stays.</summary>
        public virtual void Reset()
        {
            IsRunning = false;
            RunningTime = percentage = easevalue = 0;
            Length = 0.5f;
            reverse = useRealTime = false;
            onStart = onUpdate = onComplete = onFinal = null;
            Once.Tags().Ease(EaseType.easeInOutQuad);
        }

        void Begin()
        {
            (reverse, percentage) = (false, 0);
            Init();
            Instance.StopRivals(this);
            Log.Guard(onStart);
        }

        internal void Step(float seconds, float realSeconds) => Step(useRealTime ? realSeconds : seconds);

        /// <summary>Applies the progress so far, then advances it. So the first step shows the start, and the last one exactly the end.</summary>
        private protected virtual void Step(float passed)
        {
            if (RunningTime < 0)
            {
                RunningTime = Math.Min(0, RunningTime + passed);
                if (RunningTime == 0) Begin();
                return;
            }

            bool isOver = reverse ? percentage <= 0 : percentage >= 1;
            if (isOver) percentage = Math.Clamp(percentage, 0, 1);
            Apply(easevalue = ease(percentage));
            Log.Guard(onUpdate);
            if (!isOver)
            {
                RunningTime += passed;
                float part = Length > 0 ? RunningTime / Length : 1;
                percentage = reverse ? 1 - part : part;
            }
            else if (IsRunning) EndPass(); // and not stopped by what it called
        }

        void EndPass()
        {
            RunningTime = 0;
            if (looptype == LoopType.none) Stop();
            else if (looptype == LoopType.loop) percentage = 0;
            else reverse = !reverse;
            Log.Guard(onComplete);
        }

        private protected void Complete()
        {
            Stop();
            Log.Guard(onComplete);
        }

        /// <summary>Takes the start values.</summary>
        private protected virtual void Init() { }

        /// <param name="part">The eased progress: 0 at the start, 1 at the end, and beyond them where the ease overshoots.</param>
        private protected virtual void Apply(float part) { }

        // Target and tags

        internal bool Drives(object what) => ReferenceEquals(target, what);
        internal bool Has(string tag) => Array.IndexOf(tags, tag) >= 0;

        /// <summary>Whether the other tween, which has the same node, must be stopped for this one.</summary>
        internal virtual bool IsRivalOf(Base other) => false;
    }
}
