using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.VIP;
using Zorvik.Network;

namespace Zorvik.Kivo.UI;

// When VIP players win an epic or legendary part, they choose between two parts. Until then, the pack contains a placeholder card.
public sealed partial class PackRewardFeedback
{
    [Authored]
    internal int EPIC_PART_DEFAULT_UID = 32263;

    [Authored]
    internal int LEGENDARY_PART_DEFAULT_UID = 65666;

    [Authored]
    internal PartChoiceUI _partChoiceUI = null!;

    private readonly List<VIPPartsChoice> _vipPartsChoice = [];

    /// <summary>Choices that are postponed until the menu is loaded again.</summary>
    private readonly HashSet<int> _postponedChoices = [];

    /// <summary>Whether the player still has to choose between parts.</summary>
    public bool HasChoices => GetOpenChoices().Any();

    /// <summary>Replaces the epic and legendary cards of the pack with placeholders if there are open choices.</summary>
    /// <param name="forceOpenPack">Whether to queue a window with the open choices instead.</param>
    public void CheckForUnopenedRewards(bool forceOpenPack)
    {
        if (forceOpenPack)
        {
            if (HasChoices)
                this.ShowQueued(ModalWindowOrder.Prize, static () => KivoRewardFeedbackManager.TryGetInstance?.ShowUnopened());
            return;
        }
        _vipPartsChoice.Clear();
        _vipPartsChoice.AddRange(GetOpenChoices());
        if (_vipPartsChoice.Count == 0)
            return;
        _partsEarned.RemoveAll(static part => part.Rarity >= PartRarity.Epic);
        foreach (VIPPartsChoice choice in _vipPartsChoice)
        {
            int card = choice.Rarity == PartRarity.Legendary ? LEGENDARY_PART_DEFAULT_UID : EPIC_PART_DEFAULT_UID;
            if (RnDHelpers.FindPartDesc(card) is { } description)
                _partsEarned.Add(description);
            else
                Logger.LogError(nameof(PackRewardFeedback), $"The placeholder part {card} doesn't exist");
        }
    }

    private IEnumerable<VIPPartsChoice> GetOpenChoices() => RnDHelpers.GetRnDProfile()?.VIPPartsChoices.Where(IsChoiceOpen) ?? [];

    private bool IsChoiceOpen(VIPPartsChoice choice) =>
        choice.PerformanceParstsDescsUIDs.Length > 1 && choice.Rarity >= PartRarity.Epic && !_postponedChoices.Contains(choice.UniqueID);

    private VIPPartsChoice? FindChoice(PerformancePartDescription card) =>
        card.Rarity < PartRarity.Epic ? null : _vipPartsChoice.Find(choice => choice.Rarity == card.Rarity);

    private void Choose(int index, RewardCard card)
    {
        VIPPartsChoice choice = FindChoice(_partsEarned[index])!;
        _partChoiceUI.Init(choice.PerformanceParstsDescsUIDs[0], choice.PerformanceParstsDescsUIDs[1], chosen =>
            OnPartChoiceMade(choice, chosen, index, card)
        );
        // The player has just been pressing at the same position to turn cards.
        ModalWindowQueue.Instance.IgnoreInputBriefly();
    }

    private void OnPartChoiceMade(VIPPartsChoice choice, PerformancePartDescription chosen, int index, RewardCard card)
    {
        if (KivoPlayerProfile.Current is not { } player)
            return;
        KivoRewardFeedbackManager.Instance.BlockInputs(true);
        VIPHelper.PerformPartChoice(player, choice.UniqueID, chosen.UniqueID, (success, _) =>
            OnPartChoiceValid(success, choice, chosen, index, card)
        );
    }

    private void OnPartChoiceValid(bool success, VIPPartsChoice choice, PerformancePartDescription chosen, int index, RewardCard card)
    {
        KivoRewardFeedbackManager.TryGetInstance?.BlockInputs(false);
        // The menu may have been closed.
        if (this == null || _step != Step.Choosing)
            return;
        _vipPartsChoice.Remove(choice);
        _step = Step.Revealing;
        _allowTopCardClick = _currentCard > 0;
        SetCurrentSelectable(_clickZone.SceneObject);
        if (success)
        {
            _partsEarned[index] = chosen;
            Reveal(index, card);
            return;
        }
        // The request has failed, and the player has already been informed. Continue without this card.
        _postponedChoices.Add(choice.UniqueID);
        _partsEarned.RemoveAt(index);
        ReturnToPool(card);
        _revealNumberFeedback.Total = _partsEarned.Count;
        if (_partsEarned.Count == 0)
            OnClose();
        else if (_revealedCount == _partsEarned.Count)
            ShowSummary();
    }
}
