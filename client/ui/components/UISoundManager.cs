namespace Zorvik.UI;

/// <summary>What one hears when something happens in a menu.</summary>
[Storable]
public sealed class UISoundActionParameter
{
    [Authored] internal UISoundManager.UISoundAction _soundAction = UISoundManager.UISoundAction.Confirm;
    [Authored] internal SoundClip? _clip;

    public UISoundManager.UISoundAction SoundAction => _soundAction;
    public SoundClip? Clip => _clip == null ? null : _clip;
}

/// <summary>Plays the sounds of menus.</summary>
public sealed class UISoundManager : Singleton<UISoundManager>
{
    public enum UISoundAction
    {
        Confirm = 1,
    }

    [Authored] internal List<UISoundActionParameter> _uiSoundActions = [];

    private SoundSource? _uiAudioSource;

    /// <summary>Every clip that belongs to the action.</summary>
    public void PlayUIAction(UISoundAction soundAction)
    {
        foreach (UISoundActionParameter parameter in _uiSoundActions)
            if (parameter.SoundAction == soundAction) PlayUISound(parameter.Clip);
    }

    public void PlayUISound(SoundClip? audioClip)
    {
        if (_uiAudioSource != null) _uiAudioSource!.PlayOnce(audioClip);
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
        if (_uiAudioSource == null) Logger.LogWarning(nameof(UISoundManager), "No audio source was found beside it");
    }
}
