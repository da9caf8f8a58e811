using Purchase;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Asks whether to research a blueprint, and shows its contents.</summary>
public sealed class RnDResearchPopup : RnDUIComponent
{
    private const string RarityPlaceholder = "%%rarity%%";
    private const string CountPlaceholder = "%%count%%";
    private const string StylePlaceholder = "%%style%%";
    private const string GuaranteedPlaceholder = "%%count2%%";
    private const string DurationPlaceholder = "%%duration%%";

    [Authored]
    internal PopupWidget _root = null!;

    [Authored]
    internal BlueprintPack _pack = null!;

    [Authored]
    internal LocalizedRichText _title = null!;

    [Authored]
    internal LocalizedRichText _description = null!;

    [Authored]
    internal LocalizedRichText _researchButtonTimeLocalizedText = null!;

    [Authored]
    internal LocalizedString _withoutGuaranteedPartKey = new();

    [Authored]
    internal LocalizedString _withGuaranteedPartKey = new();

    private Action<bool>? _researchStartedCallback;

    /// <param name="researchStartedCallback">Called once with the player's decision.</param>
    public void Show(PartRarity rarity, int leagueTier, Action<bool> researchStartedCallback)
    {
        _researchStartedCallback = researchStartedCallback;
        _root.Show();
        string name = RnDHelpers.GetRarityLocalization(rarity);
        _title.AddReplacementString(RarityPlaceholder, name);
        IShopPackDescription? pack = _pack.Show(rarity, leagueTier);
        _description.SceneObject.SetActive(pack is not null);
        if (pack is not null)
            Describe(pack, rarity, name);
        float minutes = RnDHelpers.Catalog?.Description?.GeneralSettings.GetResearchDuration(rarity) ?? 0f;
        _researchButtonTimeLocalizedText.AddReplacementString(
            DurationPlaceholder,
            LocalizationTools.FormatDDHHMMSS(minutes * 60f, LocalizationTools.TimeSeparator.Space)
        );
    }

    public void Hide() => _root.Hide();

    // Bound to the buttons.

    public void OnStartResearchClicked()
    {
        InvokeCallback(true);
        Hide();
    }

    public void OnBackButtonClicked() => Hide();

    protected override void OnWake() => _root.HidePopupEvent += OnHidden;

    protected override void OnDestroy() => _researchStartedCallback = null;

    private void OnHidden() => InvokeCallback(false);

    private void InvokeCallback(bool isStarted)
    {
        Action<bool>? callback = _researchStartedCallback;
        _researchStartedCallback = null;
        callback.Alive?.Invoke(isStarted);
    }

    private void Describe(IShopPackDescription pack, PartRarity rarity, string name)
    {
        _description.SetUniqueId((rarity == PartRarity.Regular ? _withoutGuaranteedPartKey : _withGuaranteedPartKey).Identifier);
        _description.AddReplacementString(CountPlaceholder, $"{pack.MaxPartCount}");
        _description.AddReplacementString(StylePlaceholder, $"{rarity}");
        _description.AddReplacementString(RarityPlaceholder, name);
        int guaranteed = rarity switch
        {
            PartRarity.Rare => pack.GuaranteedRareParts,
            PartRarity.Epic => pack.GuaranteedEpicParts,
            PartRarity.Legendary => pack.GuaranteedLegendaryParts,
            _ => 0,
        };
        if (guaranteed > 0)
            _description.AddReplacementString(GuaranteedPlaceholder, $"{guaranteed}");
    }
}
