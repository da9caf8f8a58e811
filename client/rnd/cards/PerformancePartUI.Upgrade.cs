/*
 * Shows how far a part is from its next level, and lets the player upgrade or recycle it.
 * RefreshUpgradeState reads the part, then leaves the bar to UpdateProgress and the button to
 * EnableUpgrade. HandleUpgrade and HandleRecycle open a menu with a callback, which raises a
 * static event for outside listeners if the menu reports success.
 */
namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// Progress to the next level.
public sealed partial class PerformancePartUI
{
    [Authored]
    internal Image _progressBar = null!;

    [Authored]
    internal Label _progressText = null!;

    [Authored]
    internal Label _gainPI = null!;

    /// <summary>Replaces the bar at the last level.</summary>
    [Authored]
    internal SceneObject? _maxLevelProgressBar;

    // The button and the background are visible if the part can be upgraded, the overlay if it can't.
    [Authored]
    internal SceneObject? _upgradeButtonObj;

    [Authored]
    internal SceneObject? _upgradeBackgroundObj;

    [Authored]
    internal SceneObject? _lightOverlay;

    public void RefreshUpgradeState()
    {
        if (_part is not { } part)
            return;
        _levelLabel.AddReplacementString(LevelPlaceholder, $"{part.Level}");
        UpdateProgress(part);
        EnableUpgrade(part.IsUpgradable());
    }

    public void RefreshRecycleState()
    {
        if (_part is not { } part)
            return;
        UpdateProgress(part);
        EnableUpgrade(false);
    }

    public void EnableUpgrade(bool enable)
    {
        // Only a standard part shows the points it would gain. A legendary part passes -1, which
        // leaves the text empty although its label is active.
        UpdateUpgradeStat(enable && _part is { IsLegendary: false } part ? part.GetUpgradeStats().VehiclePI : -1);
        _gainPI.SceneObject.SetActive(enable);
        ReadOnlySpan<SceneObject?> upgradeSigns = [_upgradeButtonObj, _upgradeBackgroundObj];
        foreach (SceneObject? sign in upgradeSigns)
            if (sign != null)
                sign.SetActive(enable);
        _progressText.SceneObject.SetActive(!enable);
        if (_lightOverlay != null)
            _lightOverlay.SetActive(!enable);
    }

    /// <param name="value">Negative to hide it.</param>
    public void UpdateUpgradeStat(int value) => _gainPI.Text = value < 0 ? "" : $"+{value}";

    public void UpdateProgressBar(int current, int total)
    {
        if (_maxLevelProgressBar != null)
            _maxLevelProgressBar.SetActive(false);
        // The cast prevents an integer division, which would turn 3 of 10 into 0 instead of 0.3.
        // The total must not be 0.
        _progressBar.FillAmount = current / (float)total;
        _progressText.Text = $"{current}/{total}";
    }

    public void SetProgressBarToMaxLevel(int partCount)
    {
        if (_maxLevelProgressBar != null)
            _maxLevelProgressBar.SetActive(true);
        _progressBar.FillAmount = 0f;
        _progressText.Text = $"({partCount})";
    }

    public void HandleUpgrade()
    {
        if (_part is not { } part || RnDUpgradeMenu.Instance is not { } menu)
            return;
        // The menu gets its part and callback before it opens.
        menu.Init(part, OnUpgradeFinished);
        menu.Show();
    }

    public void HandleRecycle()
    {
        if (_part is not { } part || RnDRecycleMenu.Instance is not { } menu)
            return;
        menu.Init(part, OnRecycleFinished);
        menu.Show();
    }

    private void UpdateProgress(PerformancePart part)
    {
        int required = part.GetRequiredPartCount();
        // A negative count means that there is no next level. A count of 0 is raised to 1 to avoid
        // dividing by zero, so a part without copies reads "0/1".
        if (required < 0)
            SetProgressBarToMaxLevel(part.PartCount);
        else
            UpdateProgressBar(part.PartCount, Math.Max(1, required));
    }

    // The menu has already updated all cards that show the part, including this one. After recycling, this card also hides its upgrade button.

    private void OnUpgradeFinished(bool success, PerformancePart? part)
    {
        // Raised only by the card that opened the menu, while OnPartChanged runs on each enabled
        // card.
        if (success && part?.Description is { } description)
            _partUpgradedEvent.Alive?.Invoke(description);
    }

    private void OnRecycleFinished(bool success, PerformancePart? part)
    {
        if (!success || part?.Description is not { } description)
            return;
        RefreshRecycleState();
        _partRecycledEvent.Alive?.Invoke(description);
    }
}
