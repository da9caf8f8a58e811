/*
 * Runs the pack from the first turned card to the last line of the summary. FlipTopCard takes the
 * top card and starts its flight; on arrival, Reveal shows the part, or Choose asks the player
 * first. Meanwhile AllowNextCard turns the next card or permits another press, so several cards
 * can be in flight at once. Cards are taken from the end of _partsEarned, which was sorted to put
 * identical parts side by side. Once the revealed cards equal the cards of the pack, ShowSummary
 * takes over.
 */
using System.Collections;
using System.Globalization;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

// Turns one card after the other, then shows the number of cards of each rarity.
public sealed partial class PackRewardFeedback
{
    private const int NoOverride = -1;
    private const float SecondsBetweenCards = 0.05f;

    /// <summary>Placed on the card that was turned last.</summary>
    [Authored]
    internal RnDPartOverview _revealAnimator = null!;

    /// <summary>Number of identical cards.</summary>
    [Authored]
    internal Label _sameCardsNumberIndicator = null!;

    [Authored]
    internal SceneObject _infosFeedback = null!;

    [Authored]
    internal Label _regularParts = null!;

    [Authored]
    internal Label _rareParts = null!;

    [Authored]
    internal Label _epicParts = null!;

    [Authored]
    internal Label _legendaryParts = null!;

    [Authored]
    internal LocalizedRichText _total = null!;

    // The lines of the summary. At the end of its animation, each line shows the next line.
    [Authored]
    internal SceneObject _regularSumDisplay = null!;

    [Authored]
    internal SceneObject _rareSumDisplay = null!;

    [Authored]
    internal SceneObject _epicSumDisplay = null!;

    [Authored]
    internal SceneObject _legendarySumDisplay = null!;

    [Authored]
    internal SceneObject _totalSumDisplay = null!;

    /// <summary>
    /// Counts cards whose flight has ended, so it can lag behind the cards taken from the pack.
    /// </summary>
    private int _revealedCount;
    private bool _allowTopCardClick;
    private bool _autoDefiling;

    // Indexed by rarity, followed by the total.
    private SceneObject[] Lines => [_regularSumDisplay, _rareSumDisplay, _epicSumDisplay, _legendarySumDisplay, _totalSumDisplay];

    /// <summary>Shows a line of the summary. Lines with the number 0 are skipped. Called by the animation of the previous line.</summary>
    public void DisplayResumeStep(int step)
    {
        const int Total = (int)PartRarity.Legendary + 1;
        // A line's animation may end after the player has left the summary; its call is then
        // ignored.
        if (_step != Step.Summary || step is < 0 or > Total)
            return;
        while (step < Total && CountParts(step) == 0)
            step++;
        Lines[step].SetActive(true);
        if (step < Total)
            return;
        OnRevealedItem();
        // Close the inventory, because its cards are outdated now.
        (Common.MainMenu.MainMenu.Current?.UIMainMenu?.CurrentPanel as RnDMenu)?.CloseInventory();
    }

    private void FlipTopCard()
    {
        _sameCardsNumberIndicator.Text = "";
        // Has to run before _currentCard and _packCards change, because it computes its index from
        // both. With 20 cards left and 5 visible (15 to 19), it adds card 14.
        AddCardBelow();
        int index = --_currentCard;
        RewardCard card = _packCards[^1];
        _packCards.RemoveAt(_packCards.Count - 1);
        // The container later carries the turned cards away together. Keeping the world place lets
        // the flight start where the card lay in the pack.
        card.Transform.SetParent(_animationContainer.Transform, keepWorldPlace: true);
        _packNumberFeedback.Current = _currentCard;
        PerformancePartDescription part = _partsEarned[index];
        bool isChoice = FindChoice(part) is not null;
        card.MoveTo(
            _cardFlipGoal,
            Vector3.Zero,
            _timeToReveal,
            _curveToReveal,
            _soundToReveal,
            isChoice ? () => Choose(index, card) : () => Reveal(index, card)
        );
        card.Transform.LocalEulerAngles = Vector3.Zero;
        card.Turn();
        _allowTopCardClick = false;
        if (isChoice)
        {
            // AllowNextCard isn't started here, so no other card can be turned until
            // OnPartChoiceValid returns to Revealing.
            _step = Step.Choosing;
            return;
        }
        // The next card is the one at index - 1. In a pack of 20, a repeated regular part follows
        // by itself; in a pack of 19, it needs a press.
        _autoDefiling = index > 0 && FlipsAutomatically(part.Rarity) && _partsEarned[index - 1].UniqueID == part.UniqueID;
        StartRoutine(AllowNextCard());
    }

    private bool FlipsAutomatically(PartRarity rarity) =>
        rarity switch
        {
            PartRarity.Regular => _partsEarned.Count >= NB_CARDS_MIN_TO_SKIP_REGULAR,
            PartRarity.Rare => _partsEarned.Count >= NB_CARDS_MIN_TO_SKIP_RARE,
            _ => false,
        };

    private IEnumerator AllowNextCard()
    {
        yield return new WaitSeconds(SecondsBetweenCards);
        // The pack may have been closed or finished during the wait.
        if (_step != Step.Revealing || _currentCard == 0)
            yield break;
        if (_autoDefiling)
            FlipTopCard();
        else
            _allowTopCardClick = true;
    }

    private void Reveal(int index, RewardCard card)
    {
        // Read from the list only now, because a choice has replaced the placeholder at this index
        // by the chosen part.
        PerformancePartDescription part = _partsEarned[index];
        // Identical parts are next to each other.
        int left = 0;
        int number = 1;
        // Indices fall as cards are turned, so left counts the identical cards still to come, and
        // number those turned so far, including this one. For identical parts at 4 to 6, card 6
        // gets left 2 and number 1, card 4 gets 0 and 3, and only then "x3" appears.
        while (index - left > 0 && _partsEarned[index - left - 1].UniqueID == part.UniqueID)
            left++;
        while (index + number < _partsEarned.Count && _partsEarned[index + number].UniqueID == part.UniqueID)
            number++;
        if (left == 0 && FlipsAutomatically(part.Rarity))
            _sameCardsNumberIndicator.Text = $"x{number.ToString(CultureInfo.InvariantCulture)}";

        // The profile already contains all new parts. Show only as many as the player had after this card.
        if (RnDHelpers.GetRnDProfile()?.FindPartByDesc(part) is { } owned)
        {
            // If the profile holds 10 and two identical cards are still to come, this card shows
            // 8.
            number = Math.Max(owned.PartCount - left, 1);
            _revealAnimator.Init(owned, levelOffset: 0, NoOverride, slotID: 0, NoOverride);
            _revealAnimator.DisplayAsNew(number == 1 && owned.Level == 1);
        }
        else
            _revealAnimator.SetFront(part);
        _revealAnimator.OverridePartNumber(number, forceShowNumber: false);
        _revealAnimator.SceneObject.SetActive(false);
        _revealAnimator.Transform.SetParent(card.Transform, keepWorldPlace: false);
        _revealAnimator.SceneObject.SetActive(true);
        card.Transform.SetAsLastSibling();
        _revealedCards.Add(card);
        if (_revealedCards.Count > _maxCardsToDisplay)
        {
            ReturnToPool(_revealedCards[0]);
            _revealedCards.RemoveAt(0);
        }
        _revealNumberFeedback.Current = ++_revealedCount;
        if (_revealedCount == _partsEarned.Count)
            ShowSummary();
    }

    private void ShowSummary()
    {
        // Set before DisplayResumeStep is called, which does nothing in other steps.
        _step = Step.Summary;
        _packNumberFeedback.Close();
        _clickZone.SceneObject.SetActive(false);
        // Ordered by the values of PartRarity, because the index is cast to a rarity below.
        Label[] texts = [_regularParts, _rareParts, _epicParts, _legendaryParts];
        for (int rarity = 0; rarity < texts.Length; rarity++)
            texts[rarity].Text = $"{CountParts(rarity)} {RnDHelpers.GetRarityLocalization((PartRarity)rarity)}";
        foreach (SceneObject line in Lines)
            line.SetActive(false);
        _total.AddReplacementString("%%count%%", _partsEarned.Count.ToString(CultureInfo.InvariantCulture));
        _infosFeedback.SetActive(true);
        DisplayResumeStep(0);
    }

    private int CountParts(int rarity) => _partsEarned.Count(part => (int)part.Rarity == rarity);
}
