using SparkVale.Foundation;

namespace SparkVale.Game.Player;

public sealed partial class BonusesCrafting
{
    /// <summary>Some units of one kind, made one after the other.</summary>
    public sealed class Craft
    {
        readonly Table data;
        readonly GameState owner;

        internal Craft(Table data, GameState owner) => (this.data, this.owner) = (data, owner);

        public int BonusType => data.Get("bonustype", 0);
        public int Count { get => data.Get("count", 0); internal set => Set("count", value); }
        public bool Started { get => data.Get("started", false); internal set => Set("started", value); }

        /// <summary>Seconds for each unit.</summary>
        public int CraftTime => data.Get("crafttime", 0);

        /// <summary>The game time at which the unit in work was begun; 0 before that.</summary>
        internal double StartTime { get => data.Get("starttime", 0.0); set => Set("starttime", value); }

        /// <summary>The game time at which the pause began that now holds the work; 0 without one.</summary>
        internal double StartPause { get => data.Get("startPause", 0.0); set => Set("startPause", value); }

        /// <summary>Seconds for which the unit in work has been held so far.</summary>
        internal double PauseTime { get => data.Get("pauseTime", 0.0); set => Set("pauseTime", value); }

        internal double End => StartTime + CraftTime + PauseTime;

        /// <summary>Seconds left for the unit in work.</summary>
        public double CurentLeftTime => Left(CraftTime);

        /// <summary>Seconds left for all units.</summary>
        public double TotalTime => Left((double)CraftTime * Count);

        internal static bool IsWhole(object? order) => order is Table data && data.Get("count", 0) > 0 && data["bonustype"] is int;

        internal static Table New(int bonusType, int craftTime) => new()
        {
            ["bonustype"] = bonusType,
            ["count"] = 1,
            ["started"] = false,
            ["starttime"] = 0.0,
            ["crafttime"] = craftTime,
            ["startPause"] = 0.0,
            ["pauseTime"] = 0.0,
        };

        internal void Begin(double time)
        {
            StartTime = time;
            StartPause = 0;
            PauseTime = 0;
        }

        /// <summary>What began in the future began when the device's clock was wrong: no unit takes longer than it should.</summary>
        internal void Settle()
        {
            double now = owner.Time.RealTime;
            if (StartPause > now) StartPause = now;
            if (StartTime > now) (StartTime, PauseTime) = (now, 0);
        }

        double Left(double whole) =>
            Started ? Math.Max(0, whole - ((StartPause != 0 ? StartPause : owner.Time.RealTime) - StartTime - PauseTime)) : whole;

        void Set(string key, object value)
        {
            data[key] = value;
            owner.MarkAsDirty();
        }
    }
}
