using Zorvik.Localization;
using Zorvik.UI;

namespace Transitions;

// Each transition may show a tip. A tip that was shown becomes less likely, the others more likely.
public partial class UITransitionMenu
{
    private const float ChosenWeight = -1f;
    private const float WaitingWeight = 0.1f;

    [Authored]
    internal Image? _tipIcon;

    [Authored]
    internal LocalizedRichText? _localizedTipText;

    [Authored]
    internal SpriteDictionary _tipIcons = new();

    private TransitionTip? _currentTip;

    protected TransitionTip? CurrentTip => _currentTip;

    /// <summary>Selects the tip for this transition, if any is available.</summary>
    protected virtual void RetrieveAdequateTip()
    {
        TransitionParameters parameters = _currentParameters!;
        _currentTip = null;
        if (parameters.IsParameterFirstLaunch())
        {
            _currentTip = parameters.AllTips.Find(tip => tip.TipUniqueId == parameters.FirstLaunchTip);
            return;
        }
        List<TransitionTip> offered = FindCandidates(parameters).FindAll(static tip => tip.ConditionValidator.EvaluateConditions());
        float place = SharedRandom.Range(0f, offered.Sum(static tip => tip.CurrentRandomWeight));
        foreach (TransitionTip tip in offered)
        {
            bool isChosen = _currentTip is null && place < tip.CurrentRandomWeight;
            if (isChosen)
                _currentTip = tip;
            else
                place -= tip.CurrentRandomWeight;
            tip.CurrentRandomWeight += isChosen ? ChosenWeight : WaitingWeight;
        }
    }

    /// <summary>Returns the tips that fit the transition. The launch shows only its own tips.</summary>
    private static List<TransitionTip> FindCandidates(TransitionParameters parameters)
    {
        TransitionManager manager = TransitionManager.Instance;
        if (ReferenceEquals(parameters, manager.LaunchParameters))
            return parameters.GetTips();
        List<TransitionTip> tips = [.. parameters.GetTips(), .. manager.DefaultParameters.GetTips()];
        if (parameters.IsRaceParameter && manager.CommonRaceParameters is { } races)
            tips.AddRange(races.GetRaceTips(GetCurrentRoadType()));
        return tips;
    }

    /// <summary>Shows the tip as soon as the player's language is known. Until then, tips have no text.</summary>
    private void ShowTipWhenReadable()
    {
        if (_currentTip is null || LanguageManager.TryGetInstance is not { } languages)
            return;
        if (languages.IsLanguageDetected)
            ShowTip();
        else
            languages.LanguageDetectedEvent += ShowTip;
    }

    private void ShowTip()
    {
        UnsubscribeFromLanguage();
        if (_currentTip is not { } tip || _localizedTipText == null)
            return;
        if (_tipIcon != null)
            _tipIcon.Sprite = _tipIcons.GetSpriteByKey(tip.IconId);
        _localizedTipText.SetUniqueId(tip.LocalizedTextId);
        for (int i = 0; i < Math.Min(tip.ReservedStrings.Count, tip.ReplacementEntities.Count); i++)
        {
            string replacement = TransitionTip.ComputeReplacementString(tip.ReplacementEntities[i]);
            _localizedTipText.AddReplacementString(tip.ReservedStrings[i], replacement);
        }
        if (_displayedBottomInformation == BottomInformation.None)
            DisplayBottomInformation(BottomInformation.Tips);
    }

    private void UnsubscribeFromLanguage()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageDetectedEvent -= ShowTip;
    }
}
