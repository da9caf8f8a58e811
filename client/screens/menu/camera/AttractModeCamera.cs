using Zorvik.UI;

namespace Zorvik.Common.Camera;

/// <summary>Plays cinematics one after the other, each with its own camera. The screen fades to black between them.</summary>
public sealed class AttractModeCamera : Component
{
    /// <summary>Seconds between the start of the fade and the end of the cinematic.</summary>
    private const float BeforeEnd = 0.5f;

    /// <summary>Seconds added to the start time, because a cinematic at time 0 counts as finished.</summary>
    private const float FirstMoment = 1f / 120f;

    [Authored]
    internal SequencePlayer[] timelineClips = [];

    [Authored]
    internal bool randomiseOrder;

    /// <summary>Hidden during the cinematics.</summary>
    [Authored]
    internal SceneObject[] disableList = [];

    /// <summary>Seconds for fading out and in together.</summary>
    [Authored]
    internal float crossFadeDuration = 1f;

    private SequencePlayer? _currentDirector;
    private int _lastInSequence;
    private Engine.Camera? _originalCamera;
    private bool _isForced;
    private bool _waitingForFade;
    private bool _active;
    private bool[] _disableListOriginalState = [];
    private SceneObject? _selected;
    private float _crossFadeTimer;

    /// <summary>Whether the cinematics continue despite input from the player.</summary>
    public bool IsForced => _isForced;

    /// <summary>Starts the cinematics. Does nothing if there are none.</summary>
    public void Activate(Engine.Camera currentCamera, bool force)
    {
        if (timelineClips.Length == 0)
            return;
        _isForced = force;
        _originalCamera = currentCamera;
        _active = true;
        _selected = EventSystem.Current?.Selected;
        _disableListOriginalState = [.. disableList.Select(static hidden => hidden.ActiveSelf)];
        foreach (SceneObject hidden in disableList)
            hidden.SetActive(false);
        SetFadeAlpha(0f);
        PrepareForNext();
    }

    /// <summary>Stops the cinematics, and restores the menu and its selection.</summary>
    public void DeActivate()
    {
        _isForced = false;
        _waitingForFade = false;
        if (!_active)
            return;
        _active = false;
        if (_originalCamera != null)
            _originalCamera.Enabled = true;
        for (int i = 0; i < disableList.Length; i++)
            if (_disableListOriginalState[i])
                disableList[i].SetActive(true);
        if (_selected != null && EventSystem.Current is { } events)
            events.Select(_selected);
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

    /// <summary>Starts the next cinematic.</summary>
    public void StartPlayback()
    {
        if (!_active)
            return;
        if (_originalCamera != null)
            _originalCamera.Enabled = false;
        StopCurrent();
        _lastInSequence = ChooseNext();
        SequencePlayer next = timelineClips[_lastInSequence];
        _currentDirector = next;
        next.SceneObject.SetActive(true);
        next.Time = next.InitialTime + FirstMoment;
        next.Play();
        _waitingForFade = false;
    }

    protected override void OnWake()
    {
        for (int i = 0; i < timelineClips.Length; i++)
        {
            if (timelineClips[i].SceneObject.Scene is not { Name.Length: > 0 })
                timelineClips[i] = Clone(timelineClips[i], Transform);
            timelineClips[i].SceneObject.SetActive(false);
        }
    }

    protected override void OnFrame()
    {
        if (!_active)
            return;
        if (_currentDirector is { } film && !_waitingForFade && IsEnding(film))
            PrepareForNext();
        UpdateCrossFade();
    }

    private static bool IsEnding(SequencePlayer film) => film.Time == 0f || film.Time >= film.Duration - BeforeEnd;

    private int ChooseNext()
    {
        int count = timelineClips.Length;
        if (!randomiseOrder || count < 2)
            return (_lastInSequence + 1) % count;
        int next;
        do next = SharedRandom.Range(0, count);
        while (next == _lastInSequence);
        return next;
    }

    private void StopCurrent()
    {
        if (_currentDirector == null)
            return;
        _currentDirector.Stop();
        _currentDirector.SceneObject.SetActive(false);
        _currentDirector = null;
    }

    /// <summary>Fades the screen to black and back. Starts the next cinematic when the screen is darkest.</summary>
    private void UpdateCrossFade()
    {
        if (_crossFadeTimer <= 0f)
            return;
        float half = crossFadeDuration * 0.5f;
        float before = _crossFadeTimer;
        _crossFadeTimer -= Clock.FrameTime;
        if (before > half && _crossFadeTimer <= half)
            StartPlayback();
        if (_crossFadeTimer < 0f)
            _crossFadeTimer = 0f;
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
