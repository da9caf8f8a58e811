/*
 * Shows whether the player won a challenge, the money earned and the time gap. `Init` in the base
 * class calls `DisplayRewards` and then, unless all rewards were applied earlier,
 * `QueueAnimations`. The second step reads the amount back from `_money`, so the counter must be
 * filled first.
 */
using System.Globalization;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>The result of a challenge with another player.</summary>
public sealed class ChallengeRewardContent : IRewardContent
{
    [Authored]
    internal SceneObject _winText = null!;

    [Authored]
    internal SceneObject _loseText = null!;

    /// <summary>Text with the placeholder "%%challengeTimeGap%%".</summary>
    [Authored]
    internal LocalizedRichText _timeGapText = null!;

    [Authored]
    internal TextCounter _money = null!;

    [Authored]
    internal TextCounterTransfertAnimation? _moneyAnimation;

    protected override void DisplayRewards()
    {
        if (_rewardMessage.RewardLists[0] is not RewardListChallenge challenge)
            return;
        bool hasWon = challenge.Rank == 1;
        _winText.SetActive(hasWon);
        _loseText.SetActive(!hasWon);
        // Only the first reward is shown. An empty list gives 0, which hides the counter.
        int amount = challenge.Rewards is [var first, ..] ? first.Value : 0;
        EnableMoneyFields(amount != 0);
        _money.Value = amount;
        _timeGapText.AddReplacementString("%%challengeTimeGap%%", FormatTimeGap(challenge.TimesDifferenceInSeconds));
    }

    protected override void QueueAnimations()
    {
        if (CounterQueue.GetCounterFromUnit(Consumable.ResourcePoint) is not { } header)
            return;
        if (_moneyAnimation != null)
            _animationQueue.Add(_moneyAnimation, header, _money.Value);
        else
            Logger.LogError(nameof(ChallengeRewardContent), "Cannot create the challenge reward animation as the money animation is null.");
    }

    public void EnableMoneyFields(bool enabled) => _money.SceneObject.SetActive(enabled);

    /// <summary>Returns minutes, seconds and hundredths, for example "01:23:45". Whole hours are dropped.</summary>
    public static string FormatTimeGap(float seconds)
    {
        // Round to whole milliseconds first, because a float can lie just below its decimal value:
        // 0.29f gives 289.99999 ms, which would be cut to 28 hundredths instead of 29.
        TimeSpan gap = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));
        // The division cuts off the last digit: 83.456 s gives "01:23:45".
        return string.Create(CultureInfo.InvariantCulture, $"{gap.Minutes:D2}:{gap.Seconds:D2}:{gap.Milliseconds / 10:D2}");
    }
}
