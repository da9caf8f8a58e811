namespace Zorvik.Vehicle;

/// <summary>Colours of the particles that wheels throw up beside the road of a circuit.</summary>
public sealed class GroundColors : Component
{
    [Authored]
    internal Color _verge = Color.White;

    [Authored]
    internal Color _gravel = Color.White;

    public Color Verge => _verge;
    public Color Gravel => _gravel;
}
