using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Assets.Catalogs;

/// <summary>The colours of all screens with research parts, and the cache for the icons of parts.</summary>
internal sealed class ResearchLook : SharedAssets, IStartManagers
{
    /// <summary>The medium grey is the background of a bonus of 0. It is transparent, because such a bonus isn't shown.</summary>
    public static readonly RnDColorPalette Palette = new()
    {
        Name = nameof(RnDColorPalette),
        _darkGrey = UiStyle.Panel,
        _mediumGrey = Color.Clear,
        _lightGrey = UiStyle.Line,
        _white = UiStyle.Text,
        _accent = UiStyle.Text,
        _regularRarity = Color.FromHex(0x8FA0C8),
        _rareRarity = UiStyle.Sky,
        _epicRarity = Color.FromHex(0xA45CF0),
        _legendaryRarity = UiStyle.Gold,
        _chip = UiStyle.Raised,
        _good = UiStyle.Good,
        _bad = UiStyle.Accent,
        _lightBad = UiStyle.AccentBright,
        _researchPoints = UiStyle.Sky,
        _promoColor = UiStyle.Gold,
        _vipColor = UiStyle.Gold,
    };

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets => [($"Research/{Palette.Name}", Palette)];

    public static void AddTo(StartParts start) => start.Managers.AddComponent<RnDIconCache>();
}
