/*
 * Shows either the result of a rank comparison or the mark of a new player. For known players, the
 * inherited CompareAndSwitch hides everything and calls one of the overrides below, which shows
 * the object for the result and writes the value to its label.
 */
namespace Zorvik.UI;

/// <summary>Displays how many ranks a player has gained or lost, or that the player is new.</summary>
public sealed class RankDeltaSwitcher : ValueComparisonSwitcher
{
    [Authored]
    internal SceneObject? _newPlayerObject;

    /// <summary>Indexed by <see cref="CompareResult"/>.</summary>
    [Authored(isOptional: true)]
    internal Label?[] _rankDeltaTexts = new Label?[3];

    public void SetRank(float value, bool newPlayer)
    {
        if (!newPlayer)
        {
            CompareAndSwitch(value);
            return;
        }
        // Must come first, because it also hides the new player object. The value is ignored in
        // this case.
        DisableAll();
        if (_newPlayerObject != null)
            _newPlayerObject.SetActive(true);
    }

    public override void DisableAll()
    {
        base.DisableAll();
        if (_newPlayerObject != null)
            _newPlayerObject.SetActive(false);
    }

    protected override void SwitchToGreater(float value)
    {
        base.SwitchToGreater(value);
        Write(CompareResult.Greater, value);
    }

    protected override void SwitchToEquals(float value)
    {
        base.SwitchToEquals(value);
        Write(CompareResult.Equals, value);
    }

    protected override void SwitchToLesser(float value)
    {
        base.SwitchToLesser(value);
        Write(CompareResult.Lesser, value);
    }

    private void Write(CompareResult result, float value)
    {
        // The label gets the value itself, not its difference from _valueToCompareTo. Null entries
        // are skipped, but the array needs all three places.
        if (_rankDeltaTexts[(int)result] is { } label && label != null)
            label.Text = $"{value}";
    }
}
