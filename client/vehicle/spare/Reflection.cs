namespace Zorvik.Kivo.Rendering;

/// <summary>Reflection probe of a car. The road below the car hardly changes, so the lower face is rendered less often.</summary>
public sealed class Reflection : Racing.Rendering.Reflection
{
    private const int DownFace = 3;

    [Authored]
    internal int _refreshFrequencyDownFace = 6;

    /// <summary>Number of frames between two updates of the lower face. 0 for no updates.</summary>
    public int RefreshFrequencyDownFace
    {
        get => _refreshFrequencyDownFace;
        set => _refreshFrequencyDownFace = Math.Max(value, 0);
    }

    public override int GetNextFacesToRender()
    {
        int faces = base.GetNextFacesToRender();
        int frame = Clock.FrameCount;
        bool isDownFaceDue = _refreshFrequencyDownFace == 0 ? frame == 0 : frame % _refreshFrequencyDownFace == 0;
        return _oneFacePerFrame || isDownFaceDue ? faces : faces & ~(1 << DownFace);
    }
}
