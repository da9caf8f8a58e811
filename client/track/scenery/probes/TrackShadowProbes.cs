using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Holds what was measured of the shade on a track, beside the track itself. When the track is built it lays the measured values over the
/// arcs of its road, and has its climate chosen.
/// </summary>
public sealed class TrackShadowProbes : Engine.Component
{
    internal const string Outdated = "Shadow probes must be recomputed";

    /// <summary>The light of all arcs in their order, packed by zlib.</summary>
    [Authored(Optional = true)] internal byte[]? _probes;

    private readonly List<ShadowProbes> _shadowProbes = [];
    private IAsyncOperation? _climateOperation;

    public byte[]? Probes { get => _probes; set => _probes = value; }

    /// <summary>The probes of each arc of the road, or none.</summary>
    public List<ShadowProbes> ShadowProbes => _shadowProbes;

    /// <summary>The climate is chosen in any case: without probes a race is lit all the same.</summary>
    public static IEnumerator PostCreateBlocks(Track track, DeformContext context)
    {
        if (context.CalculateLightmaps) yield break;
        var probes = track.SceneObject!.GetComponent<TrackShadowProbes>();
        if (track.Profile.HaveShadowProbes && probes != null)
        {
            yield return probes.Intialize(track, context);
            yield break;
        }
        if (track.Profile.HaveShadowProbes && !TrackTools.EditorMode && !track.RoadGraph.Arcs.IsEmpty)
            Log.Error("[Track] Missing TrackShadowProbes component, you need to recompute shadow probes");
        else if (probes != null && TrackTools.EditorMode) DestroyNow(probes);
        yield return Climates.CreateWhenBuilt(track, context);
    }

    /// <summary>The sun has its place once the climate is there.</summary>
    public static IEnumerator PostDeformBlocks(Track track, DeformContext context)
    {
        if (context.CalculateLightmaps || track.SceneObject!.GetComponent<TrackShadowProbes>() is not { } probes) yield break;
        while (probes._climateOperation is { IsDone: false }) yield return null;
        probes._climateOperation = null;
        probes.SetShadowIndex(context.Streaming ? 0 : Climates.CurrentShadowProbeIndex);
    }

    /// <summary>The sun moves for the whole track.</summary>
    public void SetShadowIndex(int shadowIndex)
    {
        foreach (ShadowProbes arc in _shadowProbes) arc.ShadowIndex = shadowIndex;
    }

    /// <summary>The climate loads while the build goes on.</summary>
    public IEnumerator Intialize(Track track, DeformContext context)
    {
        Read(track);
        _climateOperation = Climates.Start(Climates.CreateWhenBuilt(track, context));
        yield break;
    }

    /// <summary>Lays what was measured over the road.</summary>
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
        if (TrackNetwork.ShadowProbes.Unpack(_probes, size) is { } values) _shadowProbes.ForEach(arc => arc.Probes = values);
        else
        {
            Log.Error(Outdated);
            _shadowProbes.Clear();
        }
    }
}
