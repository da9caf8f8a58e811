using System.Collections;

namespace Zorvik.UI;

/// <summary>A step of a splash screen.</summary>
public interface ISplashscreenStep
{
    /// <summary>Runs until the step has ended.</summary>
    IEnumerator UpdateRoutine { get; }

    void Play();
    void Stop();
}

/// <summary>A placeholder for a video, which ends after one frame.</summary>
public sealed class SwitchVideoPlayer : Component, ISplashscreenStep
{
    [Authored]
    internal string _moviePath = "";

    [Authored]
    internal Renderer? _movieRenderer;

    public IEnumerator UpdateRoutine
    {
        get { yield return null; }
    }

    public void Play() { }

    public void Stop() { }
}
