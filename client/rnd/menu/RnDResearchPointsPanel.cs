using System.Collections;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>How many research points the deck in use takes, of those that the player has.</summary>
public sealed class RnDResearchPointsPanel : RnDUIComponent
{
    /// <summary>How long the player sees what he couldn't do.</summary>
    private const float WarningSeconds = 1.2f;

    [Authored] internal Label _maxPoints = null!, _currentPoints = null!;
    [Authored] internal Image _gauge = null!;

    /// <summary>The bar's frame, and what fills it from below.</summary>
    [Authored] internal UiRect _gaugeRect = null!, _gaugeFill = null!;

    private WalletProfile? _wallet;
    private Routine? _warningRoutine;

    public void Init() => Refresh();
    public void Refresh() => UpdateUI(RnDHelpers.ComputeUsedResearchPoints());

    // Shows the points with a change that isn't made yet.

    public void PreviewAddPart(PerformancePart part) => PreviewChange(part, leaving: null);
    public void PreviewRemovePart(PerformancePart part) => PreviewChange(null, part);
    public void PreviewSwapParts(PerformancePart deckPart, PerformancePart inventoryPart) => PreviewChange(inventoryPart, deckPart);

    public void PreviewChange(PerformancePart? coming, PerformancePart? leaving) =>
        UpdateUI(RnDHelpers.ComputeUsedResearchPoints() + (coming?.Description?.Cost ?? 0) - (leaving?.Description?.Cost ?? 0));

    /// <summary>Says why a card went back.</summary>
    public void ShowNotEnoughPoints(PerformancePart? coming, PerformancePart? leaving)
    {
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.ActionWrong);
        PreviewChange(coming, leaving);
        StopRoutine(_warningRoutine);
        _warningRoutine = StartRoutine(RefreshLater());
    }

    protected override void OnEnable()
    {
        // A new level brings more.
        _wallet = GameManager.TryGetInstance?.PlayerProfile?.WalletProfile;
        if (_wallet is { } wallet) wallet.PlayerWalletChangedEvent += OnWalletChanged;
        else Logger.LogWarning(nameof(RnDResearchPointsPanel), "No GameManager was found, research points won't be updated on level up.");
        if (RnDHelpers.GetRnDProfile() is { } profile) profile.DeckChangedEvent += OnDeckChanged;
    }

    protected override void OnDisable()
    {
        if (_wallet is { } wallet) wallet.PlayerWalletChangedEvent -= OnWalletChanged;
        if (RnDHelpers.GetRnDProfile() is { } profile) profile.DeckChangedEvent -= OnDeckChanged;
    }

    private void OnDeckChanged(List<PerformanceSlot> slots) => Refresh();
    private void OnWalletChanged(float resourcePoints, float kivoTickets, float xp, float oldCurrency1, float oldCurrency2, bool silent) => Refresh();

    private IEnumerator RefreshLater()
    {
        yield return new WaitSeconds(WarningSeconds);
        Refresh();
    }

    private void UpdateUI(int current)
    {
        int most = RnDHelpers.GetCurrentMaxResearchPoints();
        (_currentPoints.Text, _maxPoints.Text) = ($"{current}", $"{most}");
        if (_palette is { } colors) _currentPoints.Color = _gauge.Color = current > most ? colors.Bad : colors.ResearchPoints;
        _gauge.SceneObject.SetActive(current > 0);
        float ratio = most == 0 ? 1f : Maths.Clamp01(current / (float)most), height = _gaugeRect.Rect.Height;
        _gaugeFill.OffsetMax = new Vector2(_gaugeFill.OffsetMax.X, ratio * height - height);
    }
}
