/*
 * Holds one card and keeps it in step with a slot of the player's profile. Init links the profile
 * slot, sets the type and category, and then applies the lock. While a card is dragged,
 * OnPartEnter, OnPartExit and OnPartDrop ask GetSnapAuthorization for a verdict, show it and
 * report it through PartHoverEvent. An allowed drop ends in OnPartSnap, which swaps cards if
 * needed and writes the part to the profile. Reset clears the object for its next use.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

public enum SlotType
{
    Deck = 0,
    Inventory = 1,
}

/// <summary>The slot of a card, in the deck or in the inventory.</summary>
public sealed class PerformancePartSocketUI : RnDUIComponent, IRnDHoverable, ISelectHandler
{
    private const string LeaguePlaceholder = "%%leagueTier%%";

    /// <summary>Start value of the countdown after a layout change. It decreases by 1 per frame. At 1, the card moves to its slot.</summary>
    private const int FramesToFollow = 2;

    [Authored]
    internal Image _lockIcon = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Sprite? _lockedBackground;

    [Authored]
    internal Sprite? _unlockedBackground;

    [Authored]
    internal SceneObject? _legendaryGlowGO;

    [Authored]
    internal SceneObject? _snapIcon;

    [Authored]
    internal SceneObject? _snapLegendaryIcon;

    [Authored]
    internal SceneObject? _lockedStateGO;

    [Authored]
    internal SceneObject? _unlockButton;

    [Authored]
    internal SceneObject? _dropForbiddenGO;

    [Authored]
    internal LocalizedRichText? _unlockTierText;

    [Authored]
    internal float _zoomedInScale = 1.1f;

    /// <summary>Selectable while the slot is unlocked and empty.</summary>
    [Authored]
    internal Selectable? _selectable;

    private PerformancePartUI? _partUI;
    /// <summary>
    /// Changed only by LinkTo, so that the subscription to SlotUnlockedEvent moves with it. Writing
    /// to its Part changes the player's profile.
    /// </summary>
    private PerformanceSlot? _slot;
    /// <summary>
    /// The only category that is accepted here. Null accepts all categories.
    /// </summary>
    private PartCategory? _category;
    private bool _isLocked;
    /// <summary>
    /// Checked before everything else in GetSnapAuthorization. It is independent of _isLocked and
    /// doesn't change how the slot looks.
    /// </summary>
    private bool _isSilentLocked;
    private int _positionChangedCountdown;
    private PartHoverDelegate? _partHoverEvent;

    public event PartHoverDelegate PartHoverEvent
    {
        // Removes the handler before adding it, so a listener that subscribes twice is still
        // called once and one removal is enough.
        add => _partHoverEvent = (PartHoverDelegate?)Delegate.Combine(Delegate.Remove(_partHoverEvent, value), value);
        remove => _partHoverEvent = (PartHoverDelegate?)Delegate.Remove(_partHoverEvent, value);
    }

    public SlotType Type { get; private set; }

    /// <summary>The slot in the player's profile, or null for a part that the player doesn't have.</summary>
    public PerformanceSlot? Slot => _slot;

    /// <summary>
    /// Setting this changes only what is shown here and whether the slot can be selected. The part
    /// in the profile is written by OnPartSnap and ReleasePart, so DestroyPart and Reset can drop
    /// the card while the player keeps the part in that slot.
    /// </summary>
    public PerformancePartUI? PartUI
    {
        get => _partUI.Alive;
        set
        {
            _partUI = value;
            ShowIfUsable();
        }
    }

    /// <summary>
    /// Locking always works. Unlocking needs a linked profile slot and otherwise only logs a
    /// warning.
    /// </summary>
    public bool IsLocked
    {
        get => _isLocked;
        set
        {
            if (value || _slot is not null)
                Lock(value);
            else
                Logger.LogWarning(nameof(PerformancePartSocketUI), "Can't unlock a socket that is not linked to a PerformanceSlot.");
        }
    }

    private static PerformancePartUIManager? Manager => PerformancePartUIManager.TryGetInstance;

    /// <summary>Prepares the slot for a part that the player doesn't have.</summary>
    public void Init(SlotType type, PartCategory? category)
    {
        LinkTo(null);
        Prepare(type, category);
        Lock(true);
    }

    /// <summary>
    /// The order matters: Lock reads the type that Prepare sets, and ShowLeague, which Lock may
    /// call, reads the slot that LinkTo sets.
    /// </summary>
    public void Init(SlotType type, PerformanceSlot slot, PartCategory? category)
    {
        LinkTo(slot);
        Prepare(type, category);
        Lock(slot.IsLocked);
    }

    /// <summary>Clears the slot before it returns to its pool.</summary>
    public void Reset()
    {
        Manager?.UnregisterHoverable(this);
        LinkTo(null);
        // Drops only the reference. To return the card to its pool, DestroyPart must be called
        // before, as it can't find the card afterwards.
        PartUI = null;
        Type = SlotType.Deck;
        _category = null;
        _isLocked = false;
        _isSilentLocked = false;
        _positionChangedCountdown = 0;
    }

    /// <summary>
    /// Updates only this object and doesn't write the state to the profile slot. The lock icon, the
    /// locked state and the league appear only in the deck; a locked inventory slot differs just in
    /// its background and in not being selectable.
    /// </summary>
    public void Lock(bool isLocked)
    {
        _isLocked = isLocked;
        _lockIcon.SceneObject.SetActive(isLocked && Type == SlotType.Deck);
        Sprite? background = isLocked ? _lockedBackground : _unlockedBackground;
        if (background is not null)
            _background.Sprite = background;
        Show(_legendaryGlowGO, PartUI?.Part is { IsLegendary: true });
        Show(_lockedStateGO, isLocked && Type == SlotType.Deck);
        Show(_unlockButton, false);
        ShowIfUsable();
        if (isLocked && Type == SlotType.Deck)
            ShowLeague();
    }

    /// <summary>Sets whether the slot refuses all cards without a message to the player.</summary>
    public void EnableSilentLock(bool enabled) => _isSilentLocked = enabled;

    /// <summary>
    /// The icon appears only in a slot that is linked to the profile. The legendary icon is hidden
    /// in both cases.
    /// </summary>
    public void SetSnapIconActive(bool active)
    {
        Show(_snapLegendaryIcon, false);
        Show(_snapIcon, active && _slot is not null);
    }

    public void RemoveHighlight()
    {
        Show(_snapIcon, false);
        Show(_snapLegendaryIcon, false);
    }

    public void ZoomIn() => ZoomOnPart(true);

    public void ZoomOut() => ZoomOnPart(false);

    /// <summary>
    /// Scales the card and not the slot, so an empty slot doesn't change.
    /// </summary>
    public void ZoomOnPart(bool zoomIn)
    {
        if (PartUI is { } part)
            part.Transform.LocalScale = zoomIn ? new Vector3(_zoomedInScale, _zoomedInScale, 1f) : Vector3.One;
    }

    /// <summary>
    /// Returns the first reason that applies: the silent lock, then the category, then the research
    /// points. A card without a part counts as the wrong category. The result ignores _isLocked,
    /// which OnPartEnter and OnPartDrop check themselves.
    /// </summary>
    public PartSnapAuthorization GetSnapAuthorization(PerformancePartUI partUI)
    {
        if (_isSilentLocked)
            return PartSnapAuthorization.SilentLock;
        if (partUI.Part is not { } part || (_category is { } category && part.Category != category))
            return PartSnapAuthorization.WrongCategory;
        // The origin and this slot's type decide which part enters the deck. Within the deck the
        // cost stays the same. From the deck to the inventory, the card lying here enters and the
        // dragged one leaves. From the inventory to the deck, the dragged one enters and this
        // slot's part leaves. Otherwise the deck isn't affected. A card without a slot counts as
        // not coming from the deck.
        bool comesFromDeck = partUI.CurrentSocket?.Type == SlotType.Deck;
        // Check the cost of the deck after the move. If both places have a card, the cards swap places.
        bool isWithinPoints = (comesFromDeck, Type) switch
        {
            (true, SlotType.Deck) => true,
            (true, _) => RnDHelpers.FitsResearchPoints(PartUI?.Part, leaving: part),
            (_, SlotType.Deck) => RnDHelpers.FitsResearchPoints(part, leaving: _slot?.Part),
            _ => true,
        };
        return isWithinPoints ? PartSnapAuthorization.Authorized : PartSnapAuthorization.NotEnoughResearchPoints;
    }

    /// <summary>Returns whether the card can be placed here. The inventory is sorted, so cards can't be moved within it.</summary>
    public bool AreCompatible(PerformancePartUI part) => Type != SlotType.Inventory || part.CurrentSocket?.Type != SlotType.Inventory;

    public void OnPartEnter(PerformancePartUI part)
    {
        // A locked slot shows nothing and doesn't raise the event when a card enters.
        if (_isLocked)
            return;
        PartSnapAuthorization authorization = GetSnapAuthorization(part);
        _partHoverEvent?.Invoke(true, part, PartUI, authorization);
        if (authorization == PartSnapAuthorization.Authorized)
            OnDropAllowed();
        else if (authorization != PartSnapAuthorization.SilentLock)
            Show(_dropForbiddenGO, true);
    }

    /// <summary>
    /// Unlike OnPartEnter, this also runs for locked slots, so listeners can receive an exit
    /// without an enter before it.
    /// </summary>
    public void OnPartExit(PerformancePartUI part)
    {
        EndHover();
        _partHoverEvent?.Invoke(false, part, PartUI, GetSnapAuthorization(part));
    }

    public void OnPartDrop(PerformancePartUI part)
    {
        // Must be read before the card is placed, because OnPartSnap changes the card's slot and
        // the part in this one, on which the result depends.
        PartSnapAuthorization authorization = GetSnapAuthorization(part);
        if (authorization == PartSnapAuthorization.Authorized && !_isLocked)
            OnPartSnap(part);
        else
            part.ResetPosition();
        EndHover();
        // After a successful drop, PartUI is already the dropped card.
        _partHoverEvent?.Invoke(false, part, PartUI, authorization);
        // Only a lack of research points is explained to the player. No card has been placed in
        // this case, so PartUI is still the card that was here before. For a deck slot the dragged
        // part would come in, and for an inventory slot it would leave the deck.
        if (authorization != PartSnapAuthorization.NotEnoughResearchPoints || Manager is not { } manager)
            return;
        (PerformancePart? coming, PerformancePart? leaving) = Type == SlotType.Deck ? (part.Part, PartUI?.Part) : (PartUI?.Part, part.Part);
        manager.Menu.ResearchPointsPanel.ShowNotEnoughPoints(coming, leaving);
    }

    /// <summary>Places the card in this slot.</summary>
    public void SnapPart(PerformancePartUI part) => OnPartSnap(part);

    /// <summary>Places the card in this slot. If there is another card, the two change places.</summary>
    public void OnPartSnap(PerformancePartUI newPartUI)
    {
        // Both are kept now, because the steps below overwrite them. This method checks neither
        // the lock nor the authorization, so callers must do that.
        PerformancePartSocketUI? former = newPartUI.CurrentSocket;
        PerformancePartUI? current = PartUI;
        // There is nothing to swap if the card has no slot yet, or if it already belongs to this
        // one.
        if (former is not null && !ReferenceEquals(former, this) && !ReferenceEquals(current, newPartUI))
        {
            former.ReleasePart();
            if (current is not null)
            {
                // A part must never be in two slots.
                ReleasePart();
                // Without a former slot, the nested call skips this block, so the swap ends after
                // one level. If A from slot 1 is dropped on B in slot 2, both slots are emptied, B
                // goes to slot 1, and then A is placed in slot 2.
                current.CurrentSocket = null;
                former.OnPartSnap(current);
                if (former.Type == SlotType.Inventory)
                    Manager?.Menu.InventoryPanel.ShowSocket(former);
            }
        }
        newPartUI.SnapOnSocket(this);
        newPartUI.CurrentSocket = this;
        PartUI = newPartUI;
        Show(_legendaryGlowGO, newPartUI.Part is { IsLegendary: true });
        // Works on PartUI, so it must follow the assignment above to reset the scale of the new
        // card.
        ZoomOut();
        if (_slot is { } slot && newPartUI.Part is { } part)
            slot.Part = part;
    }

    /// <summary>
    /// Empties the slot in the profile as well. The card itself isn't returned to the pool and
    /// keeps its CurrentSocket, which the caller has to change.
    /// </summary>
    public void ReleasePart()
    {
        PartUI = null;
        if (_slot is { } slot)
            slot.Part = null;
        Show(_legendaryGlowGO, false);
    }

    /// <summary>Returns the card to the pool.</summary>
    public void DestroyPart()
    {
        if (PartUI is { } part)
            RnDPartsPool.ReleasePart(part);
        PartUI = null;
    }

    /// <summary>Makes the card follow the slot to its new position. Called before layouts move the slot.</summary>
    public void OnPositionChanged()
    {
        if (PartUI is not null)
            _positionChangedCountdown = FramesToFollow;
    }

    // Bound to the slot's button.
    public void OnButtonClicked()
    {
        // Only an empty, unlocked slot reacts to a click.
        if (!_isLocked && PartUI is null)
            Manager?.OnSocketClicked(this);
    }

    public void OnSelect(EventData data) => Manager?.OnSelected(this);

    protected override void OnEnable()
    {
        Manager?.RegisterHoverable(this);
        if (PartUI is { } part)
            part.SceneObject.SetActive(true);
        // LinkTo subscribes only while this object is active. A slot that was linked earlier gets
        // its handler here, and OnDisable removes it again, so there is one subscription at a
        // time.
        if (_slot is { } slot)
            slot.SlotUnlockedEvent += OnSlotUnlocked;
    }

    protected override void OnDisable()
    {
        if (_slot is { } slot)
            slot.SlotUnlockedEvent -= OnSlotUnlocked;
        if (PartUI is { } part)
            part.SceneObject.SetActive(false);
        Manager?.UnregisterHoverable(this);
    }

    protected override void OnFrame()
    {
        if (_positionChangedCountdown <= 0)
            return;
        // The countdown goes from 2 to 1 in the next OnFrame, which already moves the card. A
        // higher start value would add one frame of waiting for each step.
        _positionChangedCountdown--;
        if (_positionChangedCountdown > 1)
            return;
        PartUI?.SnapOnSocket(this);
        _positionChangedCountdown = 0;
    }

    /// <summary>
    /// Returns the card to the pool before the slot goes away, and unlinks the profile slot so that
    /// its event no longer refers to this object.
    /// </summary>
    protected override void OnDestroy()
    {
        DestroyPart();
        LinkTo(null);
        _partHoverEvent = null;
    }

    private static void Show(SceneObject? target, bool isShown)
    {
        if (target != null)
            target.SetActive(isShown);
    }

    private void Prepare(SlotType type, PartCategory? category)
    {
        Type = type;
        _category = category;
        // Removes icons and zoom that may remain from an earlier use.
        EndHover();
    }

    /// <summary>
    /// Removes the handler from the old slot before the new one is stored, so an unlock of the old
    /// slot no longer changes this object. Null only unlinks.
    /// </summary>
    private void LinkTo(PerformanceSlot? slot)
    {
        if (_slot is { } former)
            former.SlotUnlockedEvent -= OnSlotUnlocked;
        _slot = slot;
        if (slot is not null && IsActiveAndEnabled)
            slot.SlotUnlockedEvent += OnSlotUnlocked;
    }

    private void EndHover()
    {
        SetSnapIconActive(false);
        ZoomOut();
        Show(_dropForbiddenGO, false);
    }

    private void OnDropAllowed()
    {
        SetSnapIconActive(true);
        ZoomIn();
    }

    private void OnSlotUnlocked() => Lock(false);

    /// <summary>
    /// Depends on both the lock and the card, so it must run after a change of either. Lock and the
    /// setter of PartUI do this.
    /// </summary>
    private void ShowIfUsable()
    {
        if (_selectable != null)
            _selectable.Interactable = !_isLocked && PartUI is null;
    }

    private void ShowLeague()
    {
        // Without the text, a linked slot or a profile, the text stays as it is.
        if (_unlockTierText == null || _slot is not { } slot || RnDHelpers.GetRnDProfile() is not { } profile)
            return;
        int index = 0;
        bool isKnown = RnDHelpers.TryGetPerformanceSlotIndexAndCategory(slot, profile, ref index);
        if (!isKnown)
            Logger.LogError(nameof(PerformancePartSocketUI), "Could not retrieve Slot Index and/or Category from PerformanceSlot.");
        // The index is valid only if the lookup succeeded. An unknown slot gives -1, and a
        // negative league hides the text.
        int league = isKnown ? RnDHelpers.GetUnlockLeagueTier(index) : -1;
        _unlockTierText.SceneObject.SetActive(league >= 0);
        if (league >= 0)
            _unlockTierText.AddReplacementString(LeaguePlaceholder, RnDHelpers.GetLeagueText(league));
    }
}
