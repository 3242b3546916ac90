using SparkVale.Engine;
using SparkVale.Foundation;

namespace SparkVale.TownMap;

public sealed partial class MapPanZoom
{
    /// <summary>A camera flight as dialog lines and quests store it: the cell to centre on, the zoom, and the seconds it takes.</summary>
    public sealed record MapPanZoomDescription
    {
        /// <summary>Seconds. The player waits for a flight, so a slip in a file must not make one endless.</summary>
        public const float LongestFlight = 10;

        public int PositionX { get; set; }
        public int PositionY { get; set; }
        public float Zoom { get; set; }
        public float Duration { get; set; }

        /// <summary>Numbers may be stored as text. Without a table the record stays as it is.</summary>
        public MapPanZoomDescription FromHashtable(Table? table)
        {
            if (table == null) return this;
            (PositionX, PositionY) = (table.GetInt("posx"), table.GetInt("posy"));
            (Zoom, Duration) = ((float)table.GetNumber("zoom"), (float)Math.Clamp(table.GetNumber("duration"), 0, LongestFlight));
            return this;
        }

        public Table ToHashtable() => new() { ["posx"] = PositionX, ["posy"] = PositionY, ["zoom"] = Zoom, ["duration"] = Duration };
    }

    public Tween.Base ZoomTo(MapPanZoomDescription target) =>
        ZoomTo(target.Zoom, Map.Cell2WorldPosition(target.PositionX, target.PositionY), target.Duration);
}
