/// <summary>Deactivates its object after some frames. For objects that must be drawn once to be ready later.</summary>
public sealed class AutoDisabler : Component
{
    [Authored]
    internal int _frameCountBeforeDisable = 2;

    private int _frameCounter;

    public int FrameCountBeforeDisable
    {
        get => _frameCountBeforeDisable;
        set => _frameCountBeforeDisable = value;
    }

    protected override void OnWake() => _frameCounter = FrameCountBeforeDisable;

    protected override void OnFrame()
    {
        if (--_frameCounter <= 0)
            SceneObject.SetActive(false);
    }
}
