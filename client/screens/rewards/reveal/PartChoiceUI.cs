/*
 * Shows two parts side by side and reports the pressed one to the caller of Init. Init stores the
 * parts and the callback and opens the panel; the buttons end in Choose, which closes the panel
 * and then runs the callback. The stored callback marks a choice as pending, so Close also cancels
 * it.
 */
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>Lets the player choose one of two parts.</summary>
public sealed class PartChoiceUI : Component
{
    [Authored]
    internal SceneObject _root = null!;

    [Authored]
    internal RnDPartOverview _part1UI = null!;

    [Authored]
    internal RnDPartOverview _part2UI = null!;

    [Authored]
    internal LocalizedRichText _choiceText = null!;

    private PerformancePartDescription? _choice1Part;
    private PerformancePartDescription? _choice2Part;
    private Action<PerformancePartDescription>? _cardChoiceCallback;

    public void Init(int part1UID, int part2UID, Action<PerformancePartDescription> callback)
    {
        _cardChoiceCallback = callback;
        _choice1Part = RnDHelpers.FindPartDesc(part1UID);
        _choice2Part = RnDHelpers.FindPartDesc(part2UID);
        // The text takes its rarity from the first part alone.
        if (_choice1Part is { } first)
            _choiceText.AddReplacementString("%%rarity%%", RnDHelpers.GetRarityLocalization(first.Rarity));
        Show(_part1UI, _choice1Part);
        Show(_part2UI, _choice2Part);
        _root.SetActive(true);
    }

    public void Close()
    {
        _cardChoiceCallback = null;
        _root.SetActive(false);
    }

    // Bound to the buttons.

    public void OnPart1Choice() => Choose(_choice1Part);

    public void OnPart2Choice() => Choose(_choice2Part);

    private static void Show(RnDPartOverview card, PerformancePartDescription? part)
    {
        // The card isn't filled for an unknown part, and Choose ignores a press on it.
        if (part is null)
            return;
        if (RnDHelpers.GetRnDProfile()?.FindPartByDesc(part) is { } owned)
            card.Init(owned, levelOffset: 0, overridePartCount: -1, slotID: 0, overrideRequiredPartCount: -1);
        else
            card.SetFront(part);
    }

    private void Choose(PerformancePartDescription? part)
    {
        // After the first press the callback is gone, so a second press has no effect.
        if (part is null || _cardChoiceCallback is not { } callback)
            return;
        // Close clears the field, so the callback was copied to a local variable above. Closing
        // first also allows the callback to open a new choice.
        Close();
        callback(part);
        ShopAnalytics.ChooseCard();
    }
}
