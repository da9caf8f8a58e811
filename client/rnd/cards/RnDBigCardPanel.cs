using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The enlarged card of a part, with buttons for upgrading and recycling.</summary>
public sealed class RnDBigCardPanel : Singleton<RnDBigCardPanel>, IBackButtonUser
{
    [Authored]
    internal UiRect _anchor = null!;

    [Authored]
    internal SceneObject _root = null!;

    [Authored]
    internal float _cardScale = 2f;

    [Authored]
    internal Image _upgradeButton = null!;

    [Authored]
    internal Image _recycleButton = null!;

    [Authored]
    internal Color _backgroundEnabledButton = Color.Black;

    [Authored]
    internal Color _backgroundDisabledButton = Color.Black;

    /// <summary>Colour of the recycle button.</summary>
    [Authored]
    internal Color _backgroundSecondButton = Color.Black;

    /// <summary>One label for each stat that grows. Their parents are only visible while they are used.</summary>
    [Authored]
    internal Label[] _diffStatValues = [];

    [Authored]
    internal Label _diffPIValue = null!;

    private PerformancePartUI? _currentPart;
    private PerformancePartUI? _perfPart;
    private SceneObject? _selectedBefore;
    private Transform? _previousNavigationRoot;
    private bool _isBigCardAllowed = true;

    public bool IsBigCardEnabled { get; private set; }

    public void EnableBigCard(PerformancePartUI perfPart)
    {
        if (
            IsBigCardEnabled
            || !_isBigCardAllowed
            || perfPart.Part is not { } part
            || PerformancePartUIManager.TryGetInstance is { IsPartBeingDragged: true }
        )
            return;
        BackButton.TryGetInstance?.RegisterUser(this);
        _perfPart = perfPart;
        IsBigCardEnabled = true;
        _root.SetActive(true);
        _currentPart = RnDPartsPool.AcquirePart(_anchor);
        _currentPart.Clone(perfPart);
        // Only the original card is in a slot and can be removed from it.
        _currentPart.SetDraggable(false);
        if (part.IsLegendary)
            _currentPart.UpdatePI();
        _currentPart.Transform.LocalPosition = Vector3.Zero;
        _currentPart.Transform.LocalScale = new Vector3(_cardScale, _cardScale, _cardScale);
        _currentPart.EnableBigCard();
        ShowGains(part);
        ShowButtons(part);
        if (EventSystem.Current is { } events)
        {
            _selectedBefore = events.Selected;
            _previousNavigationRoot = events.NavigationRoot;
            events.NavigationRoot = _root.Transform;
        }
        // Preselect the upgrade, so that a repeated press doesn't recycle anything.
        PerformancePartUIManager.TryGetInstance?.Menu.SetCurrentSelectable(_upgradeButton.SceneObject);
    }

    public void DisableBigCard()
    {
        BackButton.TryGetInstance?.UnregisterUser(this);
        RnDUpgradeMenu.UpgradeMenuCloseEvent -= DisableBigCard;
        RnDRecycleMenu.RecycleMenuCloseEvent -= DisableBigCard;
        if (_currentPart is not { } copy)
            return;
        copy.DisableBigCard();
        copy.Transform.LocalScale = Vector3.One;
        RnDPartsPool.ReleasePart(copy);
        _currentPart = null;
        _perfPart = null;
        IsBigCardEnabled = false;
        _root.SetActive(false);
        // Another window may have opened on top.
        if (EventSystem.Current is { } events && ReferenceEquals(events.NavigationRoot, _root.Transform))
            events.NavigationRoot = _previousNavigationRoot;
        if (_selectedBefore is { ActiveInHierarchy: true } before)
            PerformancePartUIManager.TryGetInstance?.Menu.SetCurrentSelectable(before);
        _selectedBefore = null;
    }

    public void LockBigCard()
    {
        _isBigCardAllowed = false;
        DisableBigCard();
    }

    public void UnLockBigCard() => _isBigCardAllowed = true;

    public void OnBackButtonClicked() => DisableBigCard();

    // Bound to the background and to the two buttons.

    public void OnClick() => DisableBigCard();

    public void OnClickUpgrade()
    {
        if (_perfPart is not { } card || card.Part?.IsUpgradable() != true)
            return;
        RnDUpgradeMenu.UpgradeMenuCloseEvent += DisableBigCard;
        card.HandleUpgrade();
    }

    public void OnClickRecycle()
    {
        if (_perfPart is not { } card || card.Part?.IsRecyclable() != true)
            return;
        RnDRecycleMenu.RecycleMenuCloseEvent += DisableBigCard;
        card.HandleRecycle();
    }

    protected override void OnDisable() => DisableBigCard();

    private void ShowGains(PerformancePart part)
    {
        _currentPart!.UpdateUpgradeStat(-1);
        bool grows = !part.IsLegendary && part.IsUpgradable();
        _diffPIValue.Text = grows ? $"+ {part.GetUpgradeStats().VehiclePI}" : "";
        RnDGains.Show(_diffStatValues, grows ? part : null, static gain => $"+ {gain}");
    }

    private void ShowButtons(PerformancePart part)
    {
        Show(_upgradeButton, part.IsUpgradable(), _backgroundEnabledButton);
        _recycleButton.SceneObject.SetActive(part.Rarity is PartRarity.Regular or PartRarity.Rare);
        Show(_recycleButton, part.IsRecyclable(), _backgroundSecondButton);

        // An unavailable button looks disabled, but can still be selected.
        void Show(Image button, bool isAvailable, Color color)
        {
            button.Color = isAvailable ? color : _backgroundDisabledButton;
            button.GetComponentInChildren<Label>()?.SetAlpha(isAvailable ? 1f : 0.4f);
        }
    }
}
