namespace SparkVale.Engine;

/// <summary>The tooltip of something that is no button.</summary>
public sealed class Explained(SKRect area, Words text) : UISimpleBase
{
    protected override void OnCreated()
    {
        (ToolTipText, ToolTipDelay) = (text, 0.4f);
        FollowPointer(Node.Add(new TouchArea(area)));
    }
}
