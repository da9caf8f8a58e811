using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>Stores the shadow data of a track. When the track is built, assigns the data to the arcs of the road and selects the climate.</summary>
public sealed class TrackShadowProbes : Engine.Component
{
    internal const string OutdatedMessage = "Shadow probes must be recomputed";

    /// <summary>The shadow data of all arcs in order, compressed by zlib.</summary>
    [Authored]
    internal byte[]? _probes;

    private readonly List<ShadowProbes> _shadowProbes = [];
    private IAsyncOperation? _climateOperation;

    public byte[]? Probes
    {
        get => _probes;
        set => _probes = value;
    }

    /// <summary>The probes of each arc of the road; empty if there are none.</summary>
    public List<ShadowProbes> ShadowProbes => _shadowProbes;

    /// <summary>Assigns the shadow data to the road and selects the climate. Tracks without shadow data need a climate, too.</summary>
    public static IEnumerator PostCreateBlocks(Track track, DeformContext context)
    {
        if (context.CalculateLightmaps)
            yield break;
        var probes = track.SceneObject!.GetComponent<TrackShadowProbes>();
        if (track.Profile.HaveShadowProbes && probes != null)
        {
            yield return probes.Intialize(track, context);
            yield break;
        }
        if (track.Profile.HaveShadowProbes && !TrackTools.EditorMode && !track.RoadGraph.Arcs.IsEmpty)
            Log.Error("[Track] Missing TrackShadowProbes component, you need to recompute shadow probes");
        else if (probes != null && TrackTools.EditorMode)
            DestroyNow(probes);
        yield return Climates.CreateWhenBuilt(track, context);
    }

    /// <summary>
    /// Waits until the climate has been selected. The climate's sun position determines which shadow data is used. Streamed tracks always use the
    /// data for the first sun position.
    /// </summary>
    public static IEnumerator PostDeformBlocks(Track track, DeformContext context)
    {
        if (context.CalculateLightmaps || track.SceneObject!.GetComponent<TrackShadowProbes>() is not { } probes)
            yield break;
        while (probes._climateOperation is { IsDone: false })
            yield return null;
        probes._climateOperation = null;
        probes.SetShadowIndex(context.Streaming ? 0 : Climates.CurrentShadowProbeIndex);
    }

    /// <summary>Selects the sun position whose shadow data is used on the whole track.</summary>
    public void SetShadowIndex(int shadowIndex)
    {
        foreach (ShadowProbes arc in _shadowProbes)
            arc.ShadowIndex = shadowIndex;
    }

    /// <summary>Assigns the shadow data to the road, and starts loading the climate without waiting for it.</summary>
    public IEnumerator Intialize(Track track, DeformContext context)
    {
        Read(track);
        _climateOperation = Climates.Start(Climates.CreateWhenBuilt(track, context));
        yield break;
    }

    /// <summary>Assigns the stored data to the arcs of the road.</summary>
    public void Read(Track track)
    {
        _shadowProbes.Clear();
        int size = 0;
        foreach (RoadArc arc in track.RoadGraph.Arcs)
        {
            var probes = new ShadowProbes { ProbeOffset = size };
            probes.Create(arc);
            size += probes.ProbeCount;
            _shadowProbes.Add(probes);
        }
        if (TrackNetwork.ShadowProbes.Unpack(_probes, size) is { } values)
            _shadowProbes.ForEach(arc => arc.Probes = values);
        else
        {
            Log.Error(OutdatedMessage);
            _shadowProbes.Clear();
        }
    }
}
