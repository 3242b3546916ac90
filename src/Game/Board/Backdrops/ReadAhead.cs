using SparkVale.Engine;

namespace SparkVale.Game.Board;

/// <summary>Reads the sheet of a picture in the background, so that no frame waits for it when it is first shown.</summary>
sealed class ReadAhead(string picture) : Component, IDrawn
{
    bool isRead;

    public void Draw(Painter painter) => isRead = isRead || painter.Pictures.Load(painter.Pictures[picture]);
}
