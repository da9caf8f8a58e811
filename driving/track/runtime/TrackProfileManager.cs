/*
 * Builds three track profiles in its constructor, and FindProfile picks one by the name of the
 * track's root object.
 */
namespace Zorvik.TrackNetwork;

/// <summary>The known kinds of tracks.</summary>
public sealed class TrackProfileManager : TrueSingleton<TrackProfileManager>
{
    public TrackProfileManager()
    {
        TrackProfile network = TrackProfile.CreateDefault();
        network.NameFilter = "Q10";
        network.EnabledZoneDeformation = true;
        network.AtlasPackerType = typeof(RuntimeLightmaps.Q10LightmapsPacker);
        network.CompressInEditor = false;
        network.NearestBlockContiniousTime = false;
        network.AddComponent<TrackRaces>();
        network.AddComponent<TrackRacesTest>();

        // This profile doesn't start from CreateDefault, so switches not set here, such as those
        // for merging and pools, stay false.
        var baked = new TrackProfile
        {
            NameFilter = "Q20",
            HaveLightprobes = true,
            EnabledZoneDeformation = true,
        };
        baked.AddDefaultComponents();
        baked.AddComponent<EngineLightmapManager>();
        baked.AddComponent<BreadthTrackVisibility>();
        Profiles = [TrackProfile.CreateDefault(), network, baked];
    }

    /// <summary>The profiles. The first one is used for tracks that match no other.</summary>
    public IReadOnlyList<TrackProfile> Profiles { get; }

    /// <summary>
    /// Case is ignored and the first match wins: a root named "Hill_q20" gets the Q20 profile,
    /// while "Hill_Q10_Q20" gets Q10. A track without a transform gets the fallback.
    /// </summary>
    public TrackProfile FindProfile(Track track)
    {
        string name = track.Transform?.Root.SceneObject.Name ?? "";
        for (int i = 1; i < Profiles.Count; i++)
            if (name.Contains($"_{Profiles[i].NameFilter}", StringComparison.OrdinalIgnoreCase))
                return Profiles[i];
        return Profiles[0];
    }
}
