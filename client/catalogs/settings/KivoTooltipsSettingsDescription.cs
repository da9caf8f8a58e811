using Zorvik.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.TooltipsSettings;

/// <summary>What the main menu says about its own parts.</summary>
public sealed class KivoTooltipsSettingsDescription : StoredRecord
{
    [DtdSerializeField] internal Dictionary<TooltipType, LocalizedString> _tooltypeTextKeys = [];

    /// <summary>The text about a part of the menu; empty where there is nothing to say.</summary>
    public string GetToolTipText(TooltipType type) => _tooltypeTextKeys.GetValueOrDefault(type)?.Text ?? "";
}
