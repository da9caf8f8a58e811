using Zorvik.UI.EventSystems;
using UISoundAction = Zorvik.UI.UISoundManager.UISoundAction;

namespace Zorvik.UI;

/// <summary>Maps an event of a control to a sound.</summary>
[Storable]
public sealed class UISoundPlayerParameter
{
    [Authored]
    internal EventTriggerKind _engineEventType = EventTriggerKind.Cancel;

    [Authored]
    internal UISoundAction _soundAction = UISoundAction.ActionValid;

    public EventTriggerKind EngineEventType
    {
        get => _engineEventType;
        set => _engineEventType = value;
    }

    public UISoundAction SoundAction
    {
        get => _soundAction;
        set => _soundAction = value;
    }
}

/// <summary>Plays sounds for the events of a UI element. Controls that can't be used are silent.</summary>
public sealed class UISoundPlayer : Component
{
    // Events that a surrounding list needs for scrolling.
    private static readonly EventTriggerKind[] _forwardedEvents =
    [
        EventTriggerKind.Scroll,
        EventTriggerKind.InitializePotentialDrag,
        EventTriggerKind.BeginDrag,
        EventTriggerKind.Drag,
        EventTriggerKind.EndDrag,
    ];

    [Authored]
    internal List<UISoundPlayerParameter> _parameters = [];

    [Authored]
    internal SoundClip? _customAudioClip;

    public List<UISoundPlayerParameter> Parameters => _parameters;

    public static UISoundPlayer? GetUISoundPlayer(SceneObject target) => target.GetComponent<UISoundPlayer>();

    // Bound to events by content.
    public void PlayCustomSound() => PlayCustomSound(_customAudioClip);

    public void PlayCustomSound(SoundClip? customAudioClipToPlay)
    {
        if (customAudioClipToPlay != null)
            UISoundManager.TryGetInstance?.PlayUISound(customAudioClipToPlay);
    }

    /// <summary>Registers the sounds for the element's events. If an event has several sounds, only the first is played.</summary>
    public void ConnectPlayerToEngineEvents()
    {
        if (_parameters.Count == 0)
            return;
        EventTrigger trigger = EventTriggerExtension.GetEventTrigger(SceneObject, shouldBubbleEvents: true);
        foreach (UISoundPlayerParameter parameter in _parameters.DistinctBy(static parameter => parameter.EngineEventType))
            trigger.AddEventListener(parameter.EngineEventType, _ => Play(parameter.SoundAction));
        foreach (EventTriggerKind kind in _forwardedEvents)
            trigger.AddEventListener(kind, null);
    }

    protected override void OnFirstFrame() => ConnectPlayerToEngineEvents();

    private void Play(UISoundAction action)
    {
        if (GetComponent<Selectable>() is not { } control || control.IsInteractable())
            UISoundManager.TryGetInstance?.PlayUIAction(action);
    }
}
