/*
 * Offers the events of both track kinds as single events with plain handlers. Adding wraps the
 * handler in one proxy for each kind; removing goes through DelegateProxy.Remove, which finds the
 * proxy by the handler inside it and returns the delegates to assign back. Static events take
 * handlers even with no track loaded, while events of a track instance reach only the tracks that
 * are current at the moment of the call. Events whose handler type already fits are forwarded
 * without a proxy.
 */
using Zorvik.TrackNetwork;
using OlderBlock = Zorvik.OlderTrack.Block;
using OlderTrack = Zorvik.OlderTrack.Track;

public partial class LoadedTrackProxy
{
    /// <summary>
    /// Registered on the types of both kinds, so a subscription does not end with the loaded track
    /// and has to be removed explicitly. If a newer and an older track both raise the event, the
    /// handler runs once for each.
    /// </summary>
    public event Action StaticPreDeformEvent
    {
        add
        {
            TrackDeformer.StaticPreDeformEvent += new StaticTrackNetworkDelegateProxy(value).Source;
            OlderTrack.StaticPreDeformEvent += new StaticTrackDelegateProxy(value).Source;
        }
        remove
        {
            // Delegates are immutable, so the result has to be assigned back. It is null once the
            // last handler is gone.
            TrackDeformer.StaticPreDeformEvent = DelegateProxy.Remove(TrackDeformer.StaticPreDeformEvent, value);
            OlderTrack.StaticPreDeformEvent = DelegateProxy.Remove(OlderTrack.StaticPreDeformEvent, value);
        }
    }

    /// <summary>
    /// Static, unlike PostDeformEvent, so it can be subscribed before a track is loaded.
    /// </summary>
    public event Action PostDeformBlocksEvent
    {
        add
        {
            TrackDeformer.PostDeformBlocksEvent += new StaticTrackNetworkDelegateProxy(value).Source;
            OlderTrack.PostDeformBlocksEvent += new StaticTrackDelegateProxy(value).Source;
        }
        remove
        {
            TrackDeformer.PostDeformBlocksEvent = DelegateProxy.Remove(TrackDeformer.PostDeformBlocksEvent, value);
            OlderTrack.PostDeformBlocksEvent = DelegateProxy.Remove(OlderTrack.PostDeformBlocksEvent, value);
        }
    }

    public event Action StaticPostDeformEvent
    {
        add
        {
            TrackDeformer.StaticPostDeformEvent += new StaticTrackNetworkDelegateProxy(value).Source;
            OlderTrack.StaticPostDeformEvent += new StaticTrackDelegateProxy(value).Source;
        }
        remove
        {
            TrackDeformer.StaticPostDeformEvent = DelegateProxy.Remove(TrackDeformer.StaticPostDeformEvent, value);
            OlderTrack.StaticPostDeformEvent = DelegateProxy.Remove(OlderTrack.StaticPostDeformEvent, value);
        }
    }

    /// <summary>
    /// Bound to the tracks that are current now: subscribe after loading, and unsubscribe while the
    /// same track is still current. Without a track, adding stores nothing, and a track loaded
    /// later will not call the handler.
    /// </summary>
    public event Action PreDeformEvent
    {
        add
        {
            if (Track.Current?.Deformer is { } deformer)
                deformer.PreDeformEvent += new TrackNetworkDelegateProxy(value).Source;
            // Asks OlderTrack.Current and not Older, so an older track gets the handler even when
            // a newer one is loaded beside it. This matches Deform, which builds both.
            if (OlderTrack.Current is { } older)
                older.PreDeformEvent += new TrackDelegateProxy(value).Source;
        }
        remove
        {
            // If another track has become current since the handler was added, its delegates hold
            // no proxy for the handler and stay unchanged.
            if (Track.Current?.Deformer is { } deformer)
                deformer.PreDeformEvent = DelegateProxy.Remove(deformer.PreDeformEvent, value);
            if (OlderTrack.Current is { } older)
                older.PreDeformEvent = DelegateProxy.Remove(older.PreDeformEvent, value);
        }
    }

    /// <summary>
    /// Follows the same rule as PreDeformEvent: only the tracks current at the time of the call are
    /// reached.
    /// </summary>
    public event Action PostDeformEvent
    {
        add
        {
            if (Track.Current?.Deformer is { } deformer)
                deformer.PostDeformEvent += new TrackNetworkDelegateProxy(value).Source;
            if (OlderTrack.Current is { } older)
                older.PostDeformEvent += new TrackDelegateProxy(value).Source;
        }
        remove
        {
            if (Track.Current?.Deformer is { } deformer)
                deformer.PostDeformEvent = DelegateProxy.Remove(deformer.PostDeformEvent, value);
            if (OlderTrack.Current is { } older)
                older.PostDeformEvent = DelegateProxy.Remove(older.PostDeformEvent, value);
        }
    }

    /// <summary>
    /// The handler learns only the block's index, not which kind of track the block belongs to.
    /// </summary>
    public event Action<int> BlockPostDeformEvent
    {
        add
        {
            Block._postDeformEvent += new StaticBlockNetworkDelegateProxy(value).Source;
            OlderBlock._postDeformEvent += new StaticBlockDelegateProxy(value).Source;
        }
        remove
        {
            Block._postDeformEvent = DelegateProxy.Remove(Block._postDeformEvent, value);
            OlderBlock._postDeformEvent = DelegateProxy.Remove(OlderBlock._postDeformEvent, value);
        }
    }

    public event Action<int> BlockPostInstallEvent
    {
        add
        {
            Block._postInstallEvent += new StaticBlockNetworkDelegateProxy(value).Source;
            OlderBlock._postInstallEvent += new StaticBlockDelegateProxy(value).Source;
        }
        remove
        {
            Block._postInstallEvent = DelegateProxy.Remove(Block._postInstallEvent, value);
            OlderBlock._postInstallEvent = DelegateProxy.Remove(OlderBlock._postInstallEvent, value);
        }
    }

    public event Action<int> BlockPreUninstallEvent
    {
        add
        {
            Block._preUninstallEvent += new StaticBlockNetworkDelegateProxy(value).Source;
            OlderBlock._preUninstallEvent += new StaticBlockDelegateProxy(value).Source;
        }
        remove
        {
            Block._preUninstallEvent = DelegateProxy.Remove(Block._preUninstallEvent, value);
            OlderBlock._preUninstallEvent = DelegateProxy.Remove(OlderBlock._preUninstallEvent, value);
        }
    }

    /// <summary>
    /// The handler already has the type both kinds expect, so += and -= work on it directly by
    /// delegate equality. Like PreDeformEvent, it depends on which tracks are current.
    /// </summary>
    public event Action<int, bool> BlockVisibilityChanged
    {
        add
        {
            if (Track.Current is { } track)
                track.Visibility.VisibilityChanged += value;
            if (OlderTrack.Current is { } older)
                older.VisibilityChanged += value;
        }
        remove
        {
            if (Track.Current is { } track)
                track.Visibility.VisibilityChanged -= value;
            if (OlderTrack.Current is { } older)
                older.VisibilityChanged -= value;
        }
    }

    /// <summary>
    /// Static on both kinds and passed on unwrapped, so it needs no loaded track.
    /// </summary>
    public event Action<bool> EnterTunnelEvent
    {
        add
        {
            TrackRenderSettingsTrigger.EnterTunnelEvent += value;
            Zorvik.OlderTrack.TrackRenderSettingsTrigger.EnterTunnelEvent += value;
        }
        remove
        {
            TrackRenderSettingsTrigger.EnterTunnelEvent -= value;
            Zorvik.OlderTrack.TrackRenderSettingsTrigger.EnterTunnelEvent -= value;
        }
    }
}
