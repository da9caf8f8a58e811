namespace Zorvik.UI;

/// <summary>The sound of an action in menus.</summary>
[Storable]
public sealed class UISoundActionParameter
{
    [Authored]
    internal UISoundManager.UISoundAction _soundAction = UISoundManager.UISoundAction.ActionValid;

    [Authored(isOptional: false)]
    internal SoundClip? _clip;

    public UISoundManager.UISoundAction SoundAction
    {
        get => _soundAction;
        set => _soundAction = value;
    }

    public SoundClip? Clip
    {
        get => _clip.Alive;
        set => _clip = value;
    }
}

/// <summary>Plays the sounds of menus.</summary>
public sealed class UISoundManager : Singleton<UISoundManager>
{
    public enum UISoundAction
    {
        Back = 0,
        Confirm = 1,
        Open = 2,
        Close = 3,
        Navigate = 4,
        Slider = 5,
        Transition = 6,
        ActionValid = 7,
        ActionWrong = 8,
        Locked = 9,
        ActionRelease = 10,
        SlideIn = 11,
        SlideOut = 12,
        Congratulations = 13,
        TxtInfoSlideIn = 14,
        TxtInfoSlideOut = 15,
        ChangePerfStats = 16,
    }

    [Authored]
    internal List<UISoundActionParameter> _uiSoundActions = [];

    [Authored]
    internal SoundGroup? _mixerGroup;

    private SoundSource? _uiAudioSource;

    public List<UISoundActionParameter> UISoundActions => _uiSoundActions;

    /// <summary>The sound group for everything that belongs to menus.</summary>
    public SoundGroup? MixerGroup => _mixerGroup;

    /// <summary>Plays all clips of an action.</summary>
    public void PlayUIAction(UISoundAction soundAction)
    {
        for (int i = 0; i < _uiSoundActions.Count; i++)
            if (_uiSoundActions[i].SoundAction == soundAction)
                PlayUISound(_uiSoundActions[i].Clip);
    }

    public void PlayUISound(SoundClip? audioClip)
    {
        if (_uiAudioSource != null && audioClip != null)
            _uiAudioSource.PlayOnce(audioClip);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        _uiAudioSource = GetComponent<SoundSource>();
        if (_uiAudioSource == null)
            Logger.LogWarning(nameof(UISoundManager), "No audio source was found on its template");
    }
}
