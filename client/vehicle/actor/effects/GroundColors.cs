namespace Zorvik.Vehicle;

/// <summary>On a circuit: the colours of what wheels throw up beside the road.</summary>
public sealed class GroundColors : Component
{
    [Authored] internal Color _verge = Color.White, _gravel = Color.White;

    public Color Verge => _verge;
    public Color Gravel => _gravel;
}
