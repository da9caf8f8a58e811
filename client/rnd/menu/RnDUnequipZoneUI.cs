using System.Collections;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The area for removing cards from the deck. It slides in from an edge while a card of the deck is dragged.</summary>
public sealed class RnDUnequipZoneUI : RnDUIComponent, IRnDHoverable, ISelectHandler
{
    public enum Position
    {
        Right = 0,
        Left = 1,
        Top = 2,
        Bottom = 3,
    }

    /// <summary>Seconds that the area takes to slide in or out completely.</summary>
    [Authored]
    internal float _animationDuration = 0.2f;

    [Authored]
    internal Color _backgroundColorNormal = Color.Black;

    [Authored]
    internal Color _backgroundColorHovering = Color.White;

    [Authored]
    internal Image _background = null!;

    /// <summary>Lets players choose the area with keys. Only active while the area can be used.</summary>
    [Authored]
    internal Selectable? _selectable;

    /// <summary>`Top` and `Bottom` are the edge from which the area slides in. `Left` and `Right` are the direction in which it slides in.</summary>
    [Authored]
    internal Position _position = Position.Bottom;

    private Routine? _animationRoutine;
    private PartHoverDelegate? _partHoverEvent;

    public event PartHoverDelegate PartHoverEvent
    {
        add => _partHoverEvent = (PartHoverDelegate?)Delegate.Combine(Delegate.Remove(_partHoverEvent, value), value);
        remove => _partHoverEvent = (PartHoverDelegate?)Delegate.Remove(_partHoverEvent, value);
    }

    public bool IsLocked => false;
    public PerformancePartUI? PartUI => null;

    private static PerformancePartUIManager? Manager => PerformancePartUIManager.TryGetInstance;
    private UiRect Area => (UiRect)Transform;

    /// <summary>From 0 when it is hidden to 1 when it is visible.</summary>
    private float SlideProgress
    {
        get =>
            _position switch
            {
                Position.Right => Area.AnchoredPosition.X / Area.Size.X,
                Position.Left => -Area.AnchoredPosition.X / Area.Size.X,
                Position.Top => -Area.AnchoredPosition.Y / Area.Size.Y,
                Position.Bottom => Area.AnchoredPosition.Y / Area.Size.Y,
                _ => throw new NotImplementedException($"Unknown position: {_position}"),
            };
        set
        {
            Vector2 place = Area.AnchoredPosition;
            Vector2 size = Area.Size;
            Area.AnchoredPosition = _position switch
            {
                Position.Right => new Vector2(size.X * value, place.Y),
                Position.Left => new Vector2(-size.X * value, place.Y),
                Position.Top => new Vector2(place.X, -size.Y * value),
                Position.Bottom => new Vector2(place.X, size.Y * value),
                _ => throw new NotImplementedException($"Unknown position: {_position}"),
            };
        }
    }

    public bool AreCompatible(PerformancePartUI part) => true;

    public void OnPartEnter(PerformancePartUI part)
    {
        _partHoverEvent?.Invoke(true, part, null, PartSnapAuthorization.Authorized);
        _background.Color = _backgroundColorHovering;
    }

    public void OnPartExit(PerformancePartUI part)
    {
        _background.Color = _backgroundColorNormal;
        _partHoverEvent?.Invoke(false, part, null, PartSnapAuthorization.Authorized);
    }

    /// <summary>Moves the card to the inventory.</summary>
    public void OnPartDrop(PerformancePartUI part)
    {
        Manager?.UnequipPart(part);
        Hide();
    }

    public void Show()
    {
        Slide(1f);
        AllowUse(true);
        Manager?.RegisterHoverable(this);
    }

    public void Hide()
    {
        Manager?.UnregisterHoverable(this);
        AllowUse(false);
        if (IsActiveAndEnabled)
            Slide(0f);
        else
            InstantHide();
    }

    public void InstantShow() => Stop(1f);

    public void InstantHide() => Stop(0f);

    // Bound to the zone's button. Removes the card that the player has picked up with keys.
    public void OnPressed() => Manager?.PlacePickedPart(this);

    public void OnSelect(EventData data) => Manager?.OnSelected(this);

    protected override void OnFirstFrame() => InstantHide();

    protected override void OnEnable()
    {
        if (Manager is not { } manager)
            return;
        manager.PartDragStartedEvent += OnDragStarted;
        manager.PartDragFinishedEvent += OnDragFinished;
        manager.PickedPartChangedEvent += OnPickedPartChanged;
    }

    protected override void OnDisable()
    {
        if (Manager is not { } manager)
            return;
        manager.PartDragStartedEvent -= OnDragStarted;
        manager.PartDragFinishedEvent -= OnDragFinished;
        manager.PickedPartChangedEvent -= OnPickedPartChanged;
    }

    protected override void OnDestroy() => _partHoverEvent = null;

    private void OnDragStarted(PerformancePartUI card)
    {
        if (card.Part is { } part && RnDHelpers.GetRnDProfile()?.FindEquippedSlot(part.PartDescUID) is not null)
            Show();
    }

    private void OnDragFinished(PerformancePartUI card) => Hide();

    private void OnPickedPartChanged(PerformancePartUI? card)
    {
        if (card is null)
            Hide();
        else
            OnDragStarted(card);
    }

    private void AllowUse(bool isAllowed)
    {
        if (_selectable != null)
            _selectable.Interactable = isAllowed;
    }

    private void Stop(float way)
    {
        StopRoutine(_animationRoutine);
        _animationRoutine = null;
        SlideProgress = way;
    }

    private void Slide(float target)
    {
        StopRoutine(_animationRoutine);
        _animationRoutine = StartRoutine(SlideTo(target));
    }

    /// <summary>Slides from the current position, with a duration proportional to the distance.</summary>
    private IEnumerator SlideTo(float target)
    {
        float from = SlideProgress;
        float duration = _animationDuration * MathF.Abs(target - from);
        float time = 0f;
        while (time < duration)
        {
            time += Clock.FrameTime;
            SlideProgress = Maths.Lerp(from, target, Maths.Clamp01(time / duration));
            if (time < duration)
                yield return null;
        }
        _animationRoutine = null;
        SlideProgress = target;
    }
}
