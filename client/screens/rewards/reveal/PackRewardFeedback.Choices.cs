using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.VIP;
using Zorvik.Network;

namespace Zorvik.Kivo.UI;

// VIP players choose between two parts in place of each epic or legendary one. Until then the pack has a card that stands for both.
public sealed partial class PackRewardFeedback
{
    [Authored] internal int EPIC_PART_DEFAULT_UID = 32263, LEGENDARY_PART_DEFAULT_UID = 65666;
    [Authored] internal PartChoiceUI _partChoiceUI = null!;

    private readonly List<VIPPartsChoice> _vipPartsChoice = [];

    /// <summary>Choices that wait for the next start of the menu.</summary>
    private readonly HashSet<int> _postponedChoices = [];

    /// <summary>The player has yet to choose.</summary>
    public bool HasChoices => ListChoices().Any();

    /// <summary>While choices wait, the best cards of a pack are those of the choices.</summary>
    /// <param name="forceOpenPack">They are reason enough for a pack, which takes its turn among all that wants the screen.</param>
    public void CheckForUnopenedRewards(bool forceOpenPack)
    {
        if (forceOpenPack)
        {
            if (HasChoices) this.ShowQueued(ModalWindowOrder.Prize, static () => KivoRewardFeedbackManager.TryGetInstance?.ShowUnopened());
            return;
        }
        _vipPartsChoice.Clear();
        _vipPartsChoice.AddRange(ListChoices());
        if (_vipPartsChoice.Count == 0) return;
        _partsEarned.RemoveAll(static part => part.Rarity >= PartRarity.Epic);
        foreach (VIPPartsChoice choice in _vipPartsChoice)
        {
            int card = choice.Rarity == PartRarity.Legendary ? LEGENDARY_PART_DEFAULT_UID : EPIC_PART_DEFAULT_UID;
            if (RnDHelpers.FindPartDesc(card) is { } description) _partsEarned.Add(description);
            else Logger.LogError(nameof(PackRewardFeedback), $"No part {card} for the card of a choice");
        }
    }

    private IEnumerable<VIPPartsChoice> ListChoices() => RnDHelpers.GetRnDProfile()?.VIPPartsChoices
        .Where(choice => choice.PerformanceParstsDescsUIDs.Length > 1 && choice.Rarity >= PartRarity.Epic && !_postponedChoices.Contains(choice.UniqueID)) ?? [];

    private VIPPartsChoice? FindChoice(PerformancePartDescription card) =>
        card.Rarity < PartRarity.Epic ? null : _vipPartsChoice.Find(choice => choice.Rarity == card.Rarity);

    private void Choose(int index, RewardCard card)
    {
        VIPPartsChoice choice = FindChoice(_partsEarned[index])!;
        _partChoiceUI.Init(choice.PerformanceParstsDescsUIDs[0], choice.PerformanceParstsDescsUIDs[1], chosen => OnPartChoiceMade(choice, chosen, index, card));
        // The two lie where he has turned cards.
        ModalWindowQueue.Instance.IgnoreInputBriefly();
    }

    private void OnPartChoiceMade(VIPPartsChoice choice, PerformancePartDescription chosen, int index, RewardCard card)
    {
        if (KivoPlayerProfile.Current is not { } player) return;
        KivoRewardFeedbackManager.Instance.BlockInputs(true);
        VIPHelper.PerformPartChoice(player, choice.UniqueID, chosen.UniqueID, (success, _) => OnPartChoiceValid(success, choice, chosen, index, card));
    }

    private void OnPartChoiceValid(bool success, VIPPartsChoice choice, PerformancePartDescription chosen, int index, RewardCard card)
    {
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(false);
        // The menu may be gone.
        if (this == null || _step != Step.Choosing) return;
        _vipPartsChoice.Remove(choice);
        (_step, _allowTopCardClick) = (Step.Revealing, _currentCard > 0);
        SetCurrentSelectable(_clickZone.SceneObject);
        if (success)
        {
            _partsEarned[index] = chosen;
            Reveal(index, card);
            return;
        }
        // The player has been told. The pack goes on without it.
        _postponedChoices.Add(choice.UniqueID);
        _partsEarned.RemoveAt(index);
        ReturnToPool(card);
        _revealNumberFeedback.Total = _partsEarned.Count;
        if (_partsEarned.Count == 0) OnClose();
        else if (_revealedCount == _partsEarned.Count) ShowSummary();
    }
}
