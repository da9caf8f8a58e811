using SeasonalContent;
using Zorvik.Kivo.Event;

/// <summary>Stores which season of grands prix the player has selected.</summary>
public sealed class GPEventSeasonContainer : KivoEventContainer
{
    /// <summary>
    /// The ID of the selected season, or -1 for none. The agent isn't stored, because each phase of the season has a different agent.
    /// </summary>
    private int _curSeasonId = None;

    /// <summary>The agent of the selected season; null while no phase of the season is open.</summary>
    public GPEventSeasonAgent? CurSeasonAgent =>
        _curSeasonId == None
            ? null
            : GPEventManager.TryGetInstance?.ActiveSeasonAgents.Find(agent => agent.ContentDescription?.UniqueID == _curSeasonId);

    /// <summary>Returns the ID of the selected season, or -1 before the player has opened one.</summary>
    public int GetCurSeasonID() => _curSeasonId;

    public void SetCurSeasonAgent(GPEventSeasonAgent? agent) => SetCurSeason(agent?.ContentDescription?.UniqueID ?? None);

    /// <summary>Selects a season, and removes the profiles received for another one.</summary>
    public void SetCurSeason(int seasonUID)
    {
        if (seasonUID == _curSeasonId)
            return;
        if (_curSeasonId != None)
            Clear();
        _curSeasonId = seasonUID;
    }

    public override void SetSeasonalContentsFromJSONArray(JSONArray? array)
    {
        List<GPEventProfile> former = [.. (SeasonalContentProfiles ?? []).OfType<GPEventProfile>()];
        base.SetSeasonalContentsFromJSONArray(array);
        if (array is not null)
        {
            SeasonalContentProfiles = [];
            foreach (JSONNode? node in array)
            {
                if (node is null)
                    LogError($"SeasonalContent JSON is wrong : {array}");
                else if (
                    SeasonalContentFactory.InstantiateProfile(node, out ISeasonalContentProfile? profile)
                    && profile is not null
                    && profile.SetFromJSON(node, null)
                )
                    SeasonalContentProfiles.Add(profile);
            }
            // If the player hasn't seen their new points yet, keep the previous points, so that the increase can still be shown.
            foreach (GPEventProfile profile in SeasonalContentProfiles.OfType<GPEventProfile>())
                if (former.FindLast(previous => previous.DescriptionUID == profile.DescriptionUID) is { HasNewPoints: true } previous)
                    profile.KeepUnshownPoints(previous);
        }
        SeasonalManager.TryGetInstance?.RefreshSeasonalContents(stopsSleep: true);
    }

    public override GPEventSeasonProfile? GetEventSeasonProfile(int gpSeasonProfileUID)
    {
        List<GPEventSeasonProfile> profiles = [];
        FindSeasonalContentProfiles(ref profiles);
        return GPEventHelper.GetKivoEventProfile(profiles, gpSeasonProfileUID);
    }

    public override GPEventSeasonProfile? GetCurrentEventSeasonProfile() =>
        SeasonalContentProfiles?.Find(profile => profile.DescriptionUID == _curSeasonId) as GPEventSeasonProfile;

    public override void Clear()
    {
        base.Clear();
        _curSeasonId = None;
    }
}
