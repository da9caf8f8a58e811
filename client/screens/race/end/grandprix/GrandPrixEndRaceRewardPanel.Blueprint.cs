using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Race.UI;

// Shows the blueprint that the player may receive for a session.
public sealed partial class GrandPrixEndRaceRewardPanel
{
    /// <summary>The player had no space for a blueprint.</summary>
    private const int NoBlueprint = -1;

    // The container of the blueprint, the blueprint itself, and the message that the player has no space for one.
    [Authored]
    internal SceneObject? _blueprintAnimationHolder;

    [Authored]
    internal SceneObject? _blueprintRewardHolder;

    [Authored]
    internal SceneObject? _blueprintFullSlotsHolder;

    [Authored]
    internal List<Image> _blueprintElementsToColorize = [];

    // Effects from the most common to the rarest rarity.
    [Authored]
    internal SceneObject? _fxToActivateRegular;

    [Authored]
    internal SceneObject? _fxToActivateRare;

    [Authored]
    internal SceneObject? _fxToActivateEpic;

    [Authored]
    internal SceneObject? _fxToActivateLegendary;

    [Authored]
    internal Image? _blueprintCategoryIcon;

    [Authored]
    internal Label? _blueprintCategoryLabel;

    private bool _needToShowBlueprint;

    /// <param name="blueprintUID">-1 if the player had no space for one.</param>
    public void SetUpBlueprintRewards(int blueprintUID, bool isPlayerWinner)
    {
        PerformancePartDescription? part = blueprintUID > 0 ? RnDHelpers.FindPartDesc(blueprintUID) : null;
        if (part is null && blueprintUID != NoBlueprint)
            return;
        _needToShowBlueprint = isPlayerWinner;
        _blueprintRewardHolder?.SetActive(part is not null);
        _blueprintFullSlotsHolder?.SetActive(part is null);
        if (part is null)
            return;
        if (_palette is { } colors)
            foreach (Image element in _blueprintElementsToColorize)
                element.Color = colors.GetRarityColor(part.Rarity);
        SceneObject?[] effects = [_fxToActivateRegular, _fxToActivateRare, _fxToActivateEpic, _fxToActivateLegendary];
        for (int i = 0; i < effects.Length; i++)
            effects[i]?.SetActive(i == (int)part.Rarity);
        LoadIcon(part.SpriteBundlePath);
        if (_blueprintCategoryLabel is not null)
            _blueprintCategoryLabel.Text = $"{part.Category}";
    }

    public void LoadIcon(string path)
    {
        if (_blueprintCategoryIcon is not null)
            _blueprintCategoryIcon.Sprite = Resources.Load<Sprite>(path);
    }

    /// <summary>Called at the end of the clip.</summary>
    public void BlueprintDisplayEnded()
    {
        if (_currentStep != BlueprintStep)
            return;
        _blueprintAnimationHolder?.GetComponent<ClipPlayer>()?.JumpToEnd();
        Wait();
    }

    private void ShowBlueprint()
    {
        _currentStep = BlueprintStep;
        _blueprintAnimationHolder?.SetActive(true);
    }
}
