using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Summarises one category: the equipped parts, their bonus, new parts, and the player's collection.</summary>
public sealed class RnDCategoryPanel : RnDUIComponent
{
    private const int CurrentDeck = -1;

    [Authored]
    internal PartCategory _category;

    /// <summary>One for each slot of the category.</summary>
    [Authored]
    internal List<Image> _slotImages = [];

    [Authored]
    internal Label _bonusText = null!;

    [Authored]
    internal Label _progressionText = null!;

    [Authored]
    internal Label _newStuffCounterText = null!;

    [Authored]
    internal SceneObject _newStuff = null!;

    private IRnDProfile? _profile;

    public void Init(IRnDProfile profile)
    {
        _profile = profile;
        Refresh();
    }

    public void Refresh()
    {
        if (_profile is null)
            return;
        List<PerformanceSlot> fitted = _profile.GetPerfSlots(_category, CurrentDeck);
        SetupSlots(fitted);
        UpdateCategoryBonus(_profile);
        CheckForNewParts(fitted, _profile);
        if (KivoPlayerProfile.Current is { } player)
            _progressionText.Text = RnDHelpers.GetCategoryProgression(_profile, player.Ranking.LeagueTier, _category);
    }

    private void SetupSlots(List<PerformanceSlot> fitted)
    {
        if (_palette is not { } colors)
            return;
        for (int i = 0; i < _slotImages.Count; i++)
        {
            _slotImages[i].Color = fitted.ElementAtOrDefault(i) switch
            {
                { IsLocked: true } => colors.LightGrey,
                { Part.UniqueID: not 0 } => colors.Accent,
                _ => colors.DarkGrey,
            };
        }
    }

    private void UpdateCategoryBonus(IRnDProfile profile)
    {
        int index = profile.ComputeCategoryBonusPerformanceStats(_category, CurrentDeck).VehiclePI;
        _bonusText.SceneObject.SetActive(index >= 1);
        _bonusText.Text = $"+{index}";
    }

    private void CheckForNewParts(List<PerformanceSlot> fitted, IRnDProfile profile)
    {
        int count = fitted
            .Concat(profile.Inventory)
            .Count(slot => slot.Part is { IsNew: true, Description: not null } part && part.Category == _category);
        _newStuff.SetActive(count >= 1);
        _newStuffCounterText.Text = $"{count}";
    }
}
