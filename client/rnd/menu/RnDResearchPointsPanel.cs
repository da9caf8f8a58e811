/*
 * Draws the research points in use as numbers and as a vertical gauge. Refresh shows the deck as
 * it is, while the preview methods add the cost of a coming part and subtract that of a leaving
 * one without changing the deck. Both go through UpdateUI, and a preview stays until something
 * calls Refresh. While the panel is enabled, changes of the wallet or the deck do so.
 */
using System.Collections;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows the research points that the current deck uses, and their maximum.</summary>
public sealed class RnDResearchPointsPanel : RnDUIComponent
{
    /// <summary>How long a rejected change is shown.</summary>
    private const float WarningSeconds = 1.2f;

    [Authored]
    internal Label _maxPoints = null!;

    [Authored]
    internal Label _currentPoints = null!;

    [Authored]
    internal Image _gauge = null!;

    // The bar's frame, and its fill, which grows from below.
    [Authored]
    internal UiRect _gaugeRect = null!;

    [Authored]
    internal UiRect _gaugeFill = null!;

    /// <summary>
    /// Kept so that OnDisable unsubscribes from the same wallet that OnEnable subscribed to.
    /// </summary>
    private WalletProfile? _wallet;
    private Routine? _warningRoutine;

    public void Init() => Refresh();

    public void Refresh() => UpdateUI(RnDHelpers.ComputeUsedResearchPoints());

    public void PreviewAddPart(PerformancePart part) => PreviewChange(part, leaving: null);

    public void PreviewRemovePart(PerformancePart part) => PreviewChange(null, part);

    public void PreviewSwapParts(PerformancePart deckPart, PerformancePart inventoryPart) => PreviewChange(inventoryPart, deckPart);

    /// <summary>
    /// A missing part or description costs 0. With 10 points in use, a coming part of 5 and a
    /// leaving part of 3, the panel shows 12.
    /// </summary>
    public void PreviewChange(PerformancePart? coming, PerformancePart? leaving) =>
        UpdateUI(RnDHelpers.ComputeUsedResearchPoints() + (coming?.Description?.Cost ?? 0) - (leaving?.Description?.Cost ?? 0));

    /// <summary>Shows for a moment that the deck would exceed its research points.</summary>
    public void ShowNotEnoughPoints(PerformancePart? coming, PerformancePart? leaving)
    {
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.ActionWrong);
        PreviewChange(coming, leaving);
        // The timer of an earlier warning would otherwise end this one too soon.
        StopRoutine(_warningRoutine);
        _warningRoutine = StartRoutine(RefreshLater());
    }

    protected override void OnEnable()
    {
        // The maximum depends on the player's level, which can rise when the wallet changes.
        _wallet = GameManager.TryGetInstance?.PlayerProfile?.WalletProfile;
        if (_wallet is { } wallet)
            wallet.PlayerWalletChangedEvent += OnWalletChanged;
        else
            Logger.LogWarning(nameof(RnDResearchPointsPanel), "No GameManager was found, research points won't be updated on level up.");
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent += OnDeckChanged;
    }

    protected override void OnDisable()
    {
        if (_wallet is { } wallet)
            wallet.PlayerWalletChangedEvent -= OnWalletChanged;
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent -= OnDeckChanged;
    }

    private void OnDeckChanged(List<PerformanceSlot> slots) => Refresh();

    private void OnWalletChanged(float resourcePoints, float kivoTickets, float xp, float oldCurrency1, float oldCurrency2, bool silent) =>
        Refresh();

    private IEnumerator RefreshLater()
    {
        yield return new WaitSeconds(WarningSeconds);
        // Computes the points again instead of restoring the old number, so a deck that changed
        // during the warning is shown correctly.
        Refresh();
    }

    private void UpdateUI(int current)
    {
        int most = RnDHelpers.GetCurrentMaxResearchPoints();
        _currentPoints.Text = $"{current}";
        _maxPoints.Text = $"{most}";
        if (_palette is { } colors)
        {
            // Using exactly the maximum is still allowed; the warning color starts one point above
            // it.
            Color color = current > most ? colors.Bad : colors.ResearchPoints;
            _gauge.Color = color;
            _currentPoints.Color = color;
        }
        _gauge.SceneObject.SetActive(current > 0);
        // A maximum of 0 would mean a division by zero, so the gauge counts as full. The clamp
        // keeps an exceeded maximum from pushing the fill out of its frame.
        float ratio = most == 0 ? 1f : Maths.Clamp01(current / (float)most);
        float height = _gaugeRect.Rect.Height;
        // The offset is 0 for a full gauge and minus the height for an empty one. With a height of
        // 200 and 15 of 20 points, the ratio is 0.75 and the offset 150 - 200 = -50, so the top
        // edge moves down by 50.
        _gaugeFill.OffsetMax = new Vector2(_gaugeFill.OffsetMax.X, ratio * height - height);
    }
}
