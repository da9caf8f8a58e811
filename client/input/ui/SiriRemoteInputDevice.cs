namespace Zorvik.Inputs;

/// <summary>The remote of a television, with a surface for fingers.</summary>
public sealed class SiriRemoteInputDevice : EngineInputDevice
{
    public bool IsTouching()
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches.Get(i).Kind == TouchKind.Indirect) return true;
        return false;
    }
}
