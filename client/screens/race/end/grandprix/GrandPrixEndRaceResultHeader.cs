using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the grand prix, its country, and whether the session was completed.</summary>
public sealed class GrandPrixEndRaceResultHeader : Component
{
    [Authored]
    internal Label _title = null!;

    [Authored]
    internal LocalizedRichText _serieResult = null!;

    [Authored]
    internal Image? _flagImage;

    private GrandPrixEndRacePanel? _grandPrixEndRacePanel;

    public GrandPrixRaceMode? GPRaceMode { get; private set; }

    public void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode gpRaceMode)
    {
        _grandPrixEndRacePanel = grandPrixEndRacePanel;
        GPRaceMode = gpRaceMode;
        SceneObject.SetActive(true);
        SetupHeader();
    }

    public void SetupHeader()
    {
        _grandPrixEndRacePanel!.SetSessionResultText(_serieResult);
        GPEventDescription? grandPrix = GPRaceMode!.GetGPEventDescription();
        _title.Text = grandPrix?.LocalizedName ?? "";
        string country = grandPrix?.GetFirstTrack(out _)?.FlagKey ?? "";
        if (DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetFlagByCountryCode(country) is { } flag)
            LoadFlagImageByPath(flag.Path);
    }

    public void LoadFlagImageByPath(string flagPath)
    {
        if (_flagImage == null)
            Logger.LogWarning(nameof(GrandPrixEndRaceResultHeader), "Flag Image reference is missing");
        else
            UIHelpers.LoadImage(flagPath, _flagImage, null, GetType());
    }

    public void Reset() => SceneObject.SetActive(false);
}
