namespace Zorvik.UI.Animation;

/// <summary>A point on the screen from or to which amounts fly.</summary>
public sealed class UITarget : Component
{
    public Vector3 Position => Transform.Position;
}
