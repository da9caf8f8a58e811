using Map;
using SeasonalContent;
using Zorvik.Common;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The icon of a car event, which is a temporary series of races with one car.</summary>
public sealed class UIMapDaridIconCarEvent : UIMapDaridIcon
{
    private const string CarName = "%%carName%%";

    [Authored]
    internal Image _imageBackground = null!;

    [Authored]
    internal Label _textState = null!;

    // Keys of the texts for the announcement, the running event and the results.
    [Authored]
    internal List<string> _titleLocalizedStringList = [];

    [Authored]
    internal List<string> _stateLocalizedStringList = [];

    private int _carEventDescriptionId = -1;

    private CarEventAgent? Agent => MapInfo?.SeasonalAgent as CarEventAgent;

    public override void Initialize(MapInfo mapInfo, global::Map.Map? map)
    {
        base.Initialize(mapInfo, map);
        if (mapInfo.SeasonalAgent?.ContentDescription is { } description)
            _carEventDescriptionId = description.UniqueID;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted += OnAgentStarted;
            seasons.AgentEnded += OnAgentEnded;
        }
        UpdateSprites();
    }

    public override void ButtonPressed()
    {
        if (MapInfo is not { } place)
            return;
        StoredPrefsHelper.SetInt(global::Map.Map.LastCarEventKey, place.UniqueID);
        UpdateLastSelectedMapInfo();
        Agent?.Trigger();
    }

    public override void UpdateSprites()
    {
        if (Agent is not { CarEventDescription: { } description } agent)
            return;
        int phase = agent switch
        {
            CarEventAgentPreview => 0,
            CarEventAgentOngoing => 1,
            CarEventAgentResults => 2,
            _ => -1,
        };
        bool isKnown = phase >= 0 && _titleLocalizedStringList.Count >= 3 && _stateLocalizedStringList.Count >= 3;
        string title = isKnown ? LocalizationTools.GetText(_titleLocalizedStringList[phase]) : "";
        if (phase == 1)
        {
            title = title.Replace(
                CarName,
                CarEventHelpers.GetVehicleName(description, SeasonalContentPhase.Ongoing),
                StringComparison.Ordinal
            );
        }
        _textState.Text = isKnown ? LocalizationTools.GetText(_stateLocalizedStringList[phase]) : "";
        if (Text is { } label)
            label.Text = title;
        ShowTimeLeft(agent);
        if (agent.MapIconSpritePath.Length > 0)
            _imageBackground.Sprite = Resources.Load<Sprite>(agent.MapIconSpritePath);
    }

    public override void OnUpdateEverySecond()
    {
        if (Agent is { } agent)
            ShowTimeLeft(agent);
    }

    protected override void OnDestroy()
    {
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted -= OnAgentStarted;
            seasons.AgentEnded -= OnAgentEnded;
        }
        base.OnDestroy();
    }

    private void ShowTimeLeft(CarEventAgent agent)
    {
        if (Text2 is not { } label)
            return;
        double left = (agent.UtcEnd - ZorvikTime.UtcNow).TotalSeconds;
        string text = left > 0d ? LocalizationTools.FormatDDHHMMSS((float)left, LocalizationTools.TimeSeparator.Space) : "";
        if (label.Text != text)
            label.Text = text;
    }

    private void OnAgentEnded(SeasonalContentAgent agent)
    {
        if (MapInfo is { } place && agent.ContentDescription?.UniqueID == _carEventDescriptionId)
            place.SeasonalAgent = null;
    }

    private void OnAgentStarted(SeasonalContentAgent agent)
    {
        if (MapInfo is not { } place || agent.ContentDescription?.UniqueID != _carEventDescriptionId)
            return;
        place.SeasonalAgent = agent;
        UpdateSprites();
        if (agent is CarEventAgentResults)
        {
            place.CanBeVisible = false;
            place.Visible = false;
        }
        else if (!place.CanBeVisible)
        {
            place.CanBeVisible = true;
            place.Map?.IconVisibility?.ApplyVisibility(force: false);
        }
    }
}
