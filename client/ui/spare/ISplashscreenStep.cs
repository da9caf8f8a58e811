using System.Collections;

namespace Zorvik.UI;

/// <summary>One of the things that a splash screen shows in turn.</summary>
public interface ISplashscreenStep
{
    /// <summary>Runs until the step is over.</summary>
    IEnumerator UpdateRoutine { get; }

    void Play();
    void Stop();
}

/// <summary>Stands where a film would be shown; it is over after a frame.</summary>
public sealed class SwitchVideoPlayer : Component, ISplashscreenStep
{
    [Authored] internal string _moviePath = "";
    [Authored(Optional = true)] internal Renderer? _movieRenderer;

    public IEnumerator UpdateRoutine
    {
        get { yield return null; }
    }

    public void Play()
    {
    }

    public void Stop()
    {
    }
}
