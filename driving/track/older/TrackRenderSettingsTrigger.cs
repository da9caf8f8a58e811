using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Fades the sky's light and raises an event when the camera enters or leaves a tunnel of an older track.</summary>
public sealed class TrackRenderSettingsTrigger : TunnelLight
{
    private const int Outside = -1;

    private static Action<bool>? _enterTunnelEvent;

    // The shift of a tunnel's start and end along the track, in blocks.
    [Authored]
    internal float _startBlockOffset = 0.5f;

    [Authored]
    internal float _endBlockOffset = -1f;

    // Where the tunnels begin and end, in blocks along the track. If the end is smaller, the tunnel leads across the start of the track.
    private readonly List<float> zonesBegin = [];
    private readonly List<float> zonesEnd = [];

    private int _zone = Outside;
    private NearestBlock? _nearestBlock;

    /// <summary>
    /// Raised with true when the camera enters a tunnel, and with false when the camera leaves. A handler that was added twice is called only once.
    /// </summary>
    public static event Action<bool>? EnterTunnelEvent
    {
        add => _enterTunnelEvent = _enterTunnelEvent - value + value;
        remove => _enterTunnelEvent -= value;
    }

    public float StartBlockOffset
    {
        get => _startBlockOffset;
        set => _startBlockOffset = value;
    }

    public float EndBlockOffset
    {
        get => _endBlockOffset;
        set => _endBlockOffset = value;
    }

    public IReadOnlyList<(float Begin, float End)> Zones => [.. zonesBegin.Zip(zonesEnd)];

    /// <summary>Finds the tunnels of a track. Creates the component if it doesn't exist yet.</summary>
    public static void TrackPostDeformBlocks(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode)
            return;
        TrackRenderSettingsTrigger? trigger = Scenes.FindComponent<TrackRenderSettingsTrigger>();
        if (trigger == null)
            trigger = CreateFromTemplate(track);
        trigger?.ComputeZones(track);
    }

    /// <summary>Finds the tunnels of a track. On a ring, a tunnel across the start counts as one zone.</summary>
    public void ComputeZones(Track track)
    {
        const float shortest = 0.1f;
        zonesBegin.Clear();
        zonesEnd.Clear();
        _nearestBlock = new NearestBlock(track);
        List<Block> blocks = track.Blocks;
        bool isOpen = false;
        bool startsInTunnel = blocks.Count > 0 && IsTunnel(blocks[0].Model);
        for (int i = 0; i < blocks.Count; i++)
        {
            bool isTunnel = IsTunnel(blocks[i].Model);
            bool isLast = i == blocks.Count - 1;
            if (isLast && isOpen && startsInTunnel && track.IsClosed)
            {
                if (zonesEnd.Count == 0)
                    CoverWholeTrack(blocks.Count);
                else
                    Join();
                isOpen = false;
            }
            else if (!isOpen && isTunnel && !isLast)
            {
                zonesBegin.Add(i + _startBlockOffset);
                isOpen = true;
            }
            else if (isOpen && (!isTunnel || isLast))
            {
                float end = i + _endBlockOffset;
                zonesEnd.Add(!track.IsClosed && end < zonesBegin[^1] ? zonesBegin[^1] + shortest : end);
                isOpen = false;
            }
        }
        for (int i = zonesBegin.Count - 1; i >= 0; i--)
        {
            if (!Maths.Approximately(zonesBegin[i], zonesEnd[i]))
                continue;
            zonesBegin.RemoveAt(i);
            zonesEnd.RemoveAt(i);
        }
    }

    public int FindZone(float time)
    {
        for (int i = 0; i < zonesBegin.Count; i++)
        {
            float begin = zonesBegin[i];
            float end = zonesEnd[i];
            if (begin < end ? time >= begin && time <= end : time >= begin || time <= end)
                return i;
        }
        return Outside;
    }

    protected override void OnInsideChanged(bool isInside) => _enterTunnelEvent?.Invoke(isInside);

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || Track.Current is null || zonesBegin.Count == 0)
            return;
        int zone = FindZone(_nearestBlock!.GetTime(camera.Transform.Position));
        if (zone != _zone)
        {
            if (zone == Outside)
                LeaveZone();
            else
                EnterZone();
            _zone = zone;
        }
        UpdateFade();
    }

    private static TrackRenderSettingsTrigger? CreateFromTemplate(Track track)
    {
        if (!track.Blocks.Exists(static block => block.Model is not null))
            return null;
        if (Resources.Load<SceneObject>(TrackNetwork.TrackRenderSettingsTrigger.TemplateName) is not { } template)
            return null;
        SceneObject copy = Clone(template, track.Transform.Parent);
        if (copy.GetComponent<TrackRenderSettingsTrigger>() is { } own)
            return own;
        TrackRenderSettingsTrigger made = copy.AddComponent<TrackRenderSettingsTrigger>();
        if (copy.GetComponent<TrackNetwork.TrackRenderSettingsTrigger>() is { } newer)
        {
            made.CopyFrom(newer);
            DestroyNow(newer);
        }
        return made;
    }

    private void CoverWholeTrack(int blockCount)
    {
        zonesBegin[0] = 0f;
        zonesEnd.Add(blockCount);
    }

    private void Join()
    {
        zonesEnd.Add(zonesEnd[0]);
        zonesBegin.RemoveAt(0);
        zonesEnd.RemoveAt(0);
    }
}
