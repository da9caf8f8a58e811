using Zorvik.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.TooltipsSettings;

/// <summary>The texts that explain the parts of the main menu.</summary>
public sealed class KivoTooltipsSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal Dictionary<TooltipType, LocalizedString> _tooltypeTextKeys = [];

    /// <summary>Returns the text about a part of the menu; empty if there is none.</summary>
    public string GetToolTipText(TooltipType type) => _tooltypeTextKeys.GetValueOrDefault(type)?.Text ?? "";
}
