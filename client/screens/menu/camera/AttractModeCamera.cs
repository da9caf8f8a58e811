using Zorvik.UI;

namespace Zorvik.Common.Camera;

/// <summary>Shows films in turn, each with a camera of its own. Between them the picture goes dark.</summary>
public sealed class AttractModeCamera : Component
{
    /// <summary>In seconds: the next film begins so long before the end of the last one.</summary>
    private const float BeforeEnd = 0.5f;

    /// <summary>Past the first moment: a film that stands at 0 counts as over.</summary>
    private const float FirstMoment = 1f / 120f;

    [Authored] internal SequencePlayer[] timelineClips = [];
    [Authored] internal bool randomiseOrder;

    /// <summary>Hidden meanwhile.</summary>
    [Authored] internal SceneObject[] disableList = [];

    /// <summary>In seconds, there and back.</summary>
    [Authored] internal float crossFadeDuration = 1f;

    private SequencePlayer? _currentDirector;
    private int _lastInSequence;
    private Engine.Camera? _originalCamera;
    private bool _isForced, _waitingForFade, _active;
    private bool[] _disableListOriginalState = [];
    private SceneObject? _selected;
    private float _crossFadeTimer;

    /// <summary>Shown for its own sake, whatever the player does.</summary>
    public bool IsForced => _isForced;

    /// <summary>Nothing happens without films.</summary>
    public void Activate(Engine.Camera currentCamera, bool force)
    {
        if (timelineClips.Length == 0) return;
        (_isForced, _originalCamera, _active) = (force, currentCamera, true);
        _selected = EventSystem.Current?.Selected;
        _disableListOriginalState = [.. disableList.Select(static hidden => hidden.ActiveSelf)];
        foreach (SceneObject hidden in disableList) hidden.SetActive(false);
        SetFadeAlpha(0f);
        PrepareForNext();
    }

    /// <summary>The menu is as it was, with what was selected.</summary>
    public void DeActivate()
    {
        _isForced = _waitingForFade = false;
        if (!_active) return;
        _active = false;
        if (_originalCamera != null) _originalCamera.Enabled = true;
        for (int i = 0; i < disableList.Length; i++)
            if (_disableListOriginalState[i]) disableList[i].SetActive(true);
        if (_selected != null && EventSystem.Current is { } events) events.Select(_selected);
        StopCurrent();
        SetFadeAlpha(0f);
        _crossFadeTimer = 0f;
    }

    public void PrepareForNext()
    {
        _waitingForFade = true;
        StartCrossFade();
    }

    public void StartCrossFade() => _crossFadeTimer = crossFadeDuration;

    /// <summary>The next film.</summary>
    public void StartPlayback()
    {
        if (!_active) return;
        if (_originalCamera != null) _originalCamera.Enabled = false;
        StopCurrent();
        _lastInSequence = ChooseNext();
        SequencePlayer next = _currentDirector = timelineClips[_lastInSequence];
        next.SceneObject.SetActive(true);
        next.Time = next.InitialTime + FirstMoment;
        next.Play();
        _waitingForFade = false;
    }

    protected override void OnWake()
    {
        for (int i = 0; i < timelineClips.Length; i++)
        {
            if (timelineClips[i].SceneObject.Scene is not { Name.Length: > 0 }) timelineClips[i] = Clone(timelineClips[i], Transform);
            timelineClips[i].SceneObject.SetActive(false);
        }
    }

    protected override void OnFrame()
    {
        if (!_active) return;
        if (_currentDirector is { } film && !_waitingForFade && (film.Time == 0f || film.Time >= film.Duration - BeforeEnd)) PrepareForNext();
        UpdateCrossFade();
    }

    private int ChooseNext()
    {
        int count = timelineClips.Length;
        if (!randomiseOrder || count < 2) return (_lastInSequence + 1) % count;
        int next;
        do next = SharedRandom.Range(0, count);
        while (next == _lastInSequence);
        return next;
    }

    private void StopCurrent()
    {
        if (_currentDirector == null) return;
        _currentDirector.Stop();
        _currentDirector.SceneObject.SetActive(false);
        _currentDirector = null;
    }

    /// <summary>Where it is darkest, the next film begins.</summary>
    private void UpdateCrossFade()
    {
        if (_crossFadeTimer <= 0f) return;
        float half = crossFadeDuration * 0.5f, before = _crossFadeTimer;
        _crossFadeTimer -= Clock.FrameTime;
        if (before > half && _crossFadeTimer <= half) StartPlayback();
        if (_crossFadeTimer < 0f) _crossFadeTimer = 0f;
        SetFadeAlpha(_crossFadeTimer >= half ? (crossFadeDuration - _crossFadeTimer) / half : _crossFadeTimer / half);
    }

    private static void SetFadeAlpha(float alpha)
    {
        if (MainMenu.MainMenu.Current?.UIMainMenu is not { } menu)
        {
            Log.Warning("MainMenu.Current or MainMenu.Current.UIMainMenu is null. Abort.");
            return;
        }
        if (menu.AttractModeFadePlane is not { } plane)
        {
            Log.Warning("Attract mode cross fade, no fade plane set up on UIMainMenu");
            return;
        }
        plane.SceneObject.SetActive(alpha != 0f);
        plane.Color = plane.Color.WithAlpha(alpha);
    }
}
