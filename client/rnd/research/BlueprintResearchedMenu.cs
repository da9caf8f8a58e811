using System.Collections;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the parts from a blueprint one after the other.</summary>
public sealed class BlueprintResearchedMenu : PopupWidget
{
    private const int NoOverride = -1;

    /// <summary>Seconds before the copies are counted up.</summary>
    private const float CountDelay = 0.25f;

    [Authored]
    internal RnDPartOverview _partOverview = null!;

    private List<PerformancePart> _parts = [];
    private int _indexOfQueue = -1;
    private ResearchSlot? _slot;
    private Routine? _counting;
    private Listeners<Action> _menuClosedEvent;

    public event Action MenuClosedEvent
    {
        add => _menuClosedEvent.Add(value);
        remove => _menuClosedEvent.Remove(value);
    }

    /// <summary>Shows the parts from the last one to the first.</summary>
    public void Init(List<PerformancePart> parts)
    {
        _parts = parts;
        _indexOfQueue = parts.Count - 1;
        Show();
        ShowNext(isAsked: false);
    }

    /// <summary>Shows a single part. The blueprint's slot is freed when the player has seen it.</summary>
    /// <param name="partCountChanged">Whether it is an additional copy.</param>
    public void Init(PerformancePart part, ResearchSlot? slot, bool partCountChanged, int slotID)
    {
        _parts = [];
        _indexOfQueue = -1;
        _slot = slot;
        Show();
        _partOverview.Init(part, 0, partCountChanged ? part.PartCount - 1 : NoOverride, slotID, NoOverride);
    }

    // Bound to the button.
    public void OnButtonClicked() => ShowNext(isAsked: true);

    public override void OnBack() => ShowNext(isAsked: true);

    public override void Hide()
    {
        bool wasOpen = IsOpen;
        base.Hide();
        if (!wasOpen || IsOpen)
            return;
        _menuClosedEvent.Alive?.Invoke();
        ResearchSlot? slot = _slot;
        _slot = null;
        slot?.RemovePart(dontSendAnalytics: false);
    }

    /// <param name="isAsked">
    /// False for the first part, which appears without a press. If that part is new, its number of copies isn't animated.
    /// </param>
    private void ShowNext(bool isAsked)
    {
        StopRoutine(_counting);
        if (_indexOfQueue < 0)
        {
            Hide();
            return;
        }
        PerformancePart part = _parts[_indexOfQueue--];
        // If the part isn't new, the card starts with one copy less and then counts up.
        _partOverview.Init(part, 0, part.IsNew ? NoOverride : Math.Max(0, part.PartCount - 1), 0, NoOverride);
        _partOverview.DisplayAsNew(part.IsNew);
        if (isAsked || !part.IsNew)
            _counting = StartRoutine(CountLater());
    }

    private IEnumerator CountLater()
    {
        yield return new WaitSeconds(CountDelay);
        _partOverview.AnimatePartCountUp();
    }
}
