/*
 * Gives code that doesn't know the concrete track type a static way to reach the track. It holds
 * no state: events, properties and methods are passed on to the TrackProxy that TrackPlugin holds
 * at the moment of the call. Results, null values and failures are therefore those of the proxy.
 * Callers can check HasInstance for a loaded track and Deformed for a built one before they ask
 * for blocks or positions. The event accessors add one rule of their own, which is that adding a
 * handler again doesn't make it run twice.
 */
using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>
/// Access to the loaded track of any type. Handlers of <see cref="PreDeformEvent"/>, <see cref="PostDeformEvent"/> and <see
/// cref="BlockVisibilityChanged"/> apply only to the track that is loaded when they are added.
/// </summary>
public static class CurrentTrack
{
    public static event Action<int, bool> BlockVisibilityChanged
    {
        // Removing before adding keeps a single entry per handler. If the same method of the same
        // object is added twice, the second call takes out the first entry and appends a new one,
        // so the handler runs once and one removal is enough. The other events here do the same.
        add
        {
            // Removing a handler that was never added has no effect, so the first subscription
            // needs no special case.
            Proxy.BlockVisibilityChanged -= value;
            Proxy.BlockVisibilityChanged += value;
        }
        remove => Proxy.BlockVisibilityChanged -= value;
    }

    public static event Action StaticPreDeformEvent
    {
        // Two lambdas with the same text are different delegates and both stay subscribed. Keep
        // the delegate in a field or use a named method if it is to be added again or removed.
        add
        {
            Proxy.StaticPreDeformEvent -= value;
            Proxy.StaticPreDeformEvent += value;
        }
        remove => Proxy.StaticPreDeformEvent -= value;
    }

    public static event Action PostDeformBlocksEvent
    {
        add
        {
            // The order matters. With the lines swapped, the handler just added would be removed
            // again at once.
            Proxy.PostDeformBlocksEvent -= value;
            Proxy.PostDeformBlocksEvent += value;
        }
        remove => Proxy.PostDeformBlocksEvent -= value;
    }

    public static event Action StaticPostDeformEvent
    {
        add
        {
            Proxy.StaticPostDeformEvent -= value;
            Proxy.StaticPostDeformEvent += value;
        }
        remove => Proxy.StaticPostDeformEvent -= value;
    }

    public static event Action PreDeformEvent
    {
        // Adding a handler again also moves it to the end of the call order, behind handlers that
        // were added in the meantime.
        add
        {
            Proxy.PreDeformEvent -= value;
            Proxy.PreDeformEvent += value;
        }
        remove => Proxy.PreDeformEvent -= value;
    }

    public static event Action PostDeformEvent
    {
        add
        {
            Proxy.PostDeformEvent -= value;
            Proxy.PostDeformEvent += value;
        }
        remove => Proxy.PostDeformEvent -= value;
    }

    public static event Action<int> BlockPostDeformEvent
    {
        // Block events pass an int to the handler. One handler serves all blocks and must use the
        // argument to tell them apart.
        add
        {
            Proxy.BlockPostDeformEvent -= value;
            Proxy.BlockPostDeformEvent += value;
        }
        remove => Proxy.BlockPostDeformEvent -= value;
    }

    public static event Action<int> BlockPostInstallEvent
    {
        add
        {
            Proxy.BlockPostInstallEvent -= value;
            Proxy.BlockPostInstallEvent += value;
        }
        remove => Proxy.BlockPostInstallEvent -= value;
    }

    public static event Action<int> BlockPreUninstallEvent
    {
        add
        {
            Proxy.BlockPreUninstallEvent -= value;
            Proxy.BlockPreUninstallEvent += value;
        }
        remove => Proxy.BlockPreUninstallEvent -= value;
    }

    public static event Action<bool> EnterTunnelEvent
    {
        add
        {
            Proxy.EnterTunnelEvent -= value;
            Proxy.EnterTunnelEvent += value;
        }
        remove => Proxy.EnterTunnelEvent -= value;
    }

    /// <summary>Whether a track is loaded.</summary>
    public static bool HasInstance => Proxy.HasCurrentTrack;
    /// <summary>
    /// Read from the proxy again at each access, like the properties below, so a caller that keeps
    /// the value doesn't see later changes.
    /// </summary>
    public static TrackSystem CurrentTrackSystem => Proxy.CurrentTrackSystem;
    /// <summary>
    /// Can be null, so check it before use even where a track is expected.
    /// </summary>
    public static SceneObject? SceneObject => Proxy.SceneObject;
    public static int BlockCount => Proxy.BlockCount;
    public static int ItemCount => Proxy.ItemCount;
    public static bool IsClosed => Proxy.IsClosed;
    public static bool IsLooping => Proxy.IsLooping;
    public static bool IsStreaming => Proxy.IsStreaming;
    public static bool IsStreamingLoadingOrUnloading => Proxy.IsStreamingLoadingOrUnloading;
    /// <summary>
    /// Unlike the read-only state above, this can be set. The value is written to the proxy and
    /// thus applies to all users of the track, not just to the caller.
    /// </summary>
    public static bool VisibiltyEnabled
    {
        get => Proxy.VisibiltyEnabled;
        set => Proxy.VisibiltyEnabled = value;
    }

    /// <summary>Whether the track has been built. Cars, markers and maps can't be placed before.</summary>
    public static bool Deformed => Proxy.Deformed;
    public static DataAsset? SubEnvironment => Proxy.SubEnvironment;

    public static bool EnableFirstRoundAboutSignAnimations
    {
        get => Proxy.EnableFirstRoundAboutSignAnimations;
        set => Proxy.EnableFirstRoundAboutSignAnimations = value;
    }

    public static bool EnableLastRoundAboutSignAnimations
    {
        get => Proxy.EnableLastRoundAboutSignAnimations;
        set => Proxy.EnableLastRoundAboutSignAnimations = value;
    }

    /// <summary>
    /// Looked up for each call and never cached here, so a new proxy in TrackPlugin takes effect at
    /// once. Handlers are stored with the proxy that was current when they were added, and removal
    /// goes to the one that is current then.
    /// </summary>
    private static TrackProxy Proxy => TrackPlugin.Proxy;

    public static int GetCameraTargetNearestBlockIndex() => Proxy.CameraNearestBlockIndex;

    /// <summary>
    /// The index is passed on unchecked, as in the other methods that take a blockIndex. BlockCount
    /// gives the number of blocks.
    /// </summary>
    public static bool IsBlockDeformable(int blockIndex) => Proxy.IsBlockDeformable(blockIndex);

    public static bool IsBlockRoundAbout(int blockIndex) => Proxy.IsBlockRoundAbout(blockIndex);

    public static bool IsBlockVisible(int blockIndex) => Proxy.IsBlockVisible(blockIndex);

    public static Matrix4x4 GetBlockLocalToWorld(int blockIndex) => Proxy.GetBlockLocalToWorld(blockIndex);

    /// <summary>
    /// The result can be null, also for GetBlockRootMesh below, so callers must be able to go on
    /// without an object.
    /// </summary>
    public static SceneObject? GetBlockModel(int blockIndex) => Proxy.GetBlockModel(blockIndex);

    public static SceneObject? GetBlockRootMesh(int blockIndex) => Proxy.GetBlockRootMesh(blockIndex);

    public static ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility) => Proxy.CreateMiniMapRenderer(blockVisibility);

    /// <summary>
    /// Takes the same visibility value as the short overload, plus markers and direction. The sizes
    /// are in meters, not in pixels of the map. Both overloads can return null.
    /// </summary>
    public static ITrackPreviewMeshGenerator? CreateMiniMapRenderer(
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    ) => Proxy.CreateMiniMapRenderer(blockVisibility, markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    /// <summary>
    /// Starts the build through the proxy. Code that must run around it can subscribe to the deform
    /// events above beforehand.
    /// </summary>
    public static void Deform() => Proxy.Deform();

    /// <summary>Creates a search for the nearest block. Each moving object needs its own, because the search remembers the last position.</summary>
    public static INearestBlock? NewNearestBlock() => Proxy.NewNearestBlock();

    /// <inheritdoc cref="TrackProxy.GetTransformRoadCenter"/>
    public static Matrix4x4 GetTransformRoadCenter(float time) => Proxy.GetTransformRoadCenter(time);

    /// <inheritdoc cref="TrackProxy.GetRoadScale"/>
    public static float GetRoadScale(float time) => Proxy.GetRoadScale(time);

    /// <summary>
    /// Needs the block and the bezierTime together, whereas GetTransformRoadCenter and GetRoadScale
    /// find their place from a time alone.
    /// </summary>
    public static Vector3 GetPosition(int blockIndex, float bezierTime) => Proxy.GetPosition(blockIndex, bezierTime);

    public static Vector3 GetTangent(int blockIndex, float bezierTime) => Proxy.GetTangent(blockIndex, bezierTime);

    public static float GetRollAngle(int blockIndex) => Proxy.GetRollAngle(blockIndex);

    /// <summary>
    /// Returns nothing, so a caller that needs to know the outcome has to read IsStreaming or
    /// IsStreamingLoadingOrUnloading.
    /// </summary>
    public static void TryStartStreaming(Vector3 position, Vector3 forward, bool synchroneStart) =>
        Proxy.TryStartStreaming(position, forward, synchroneStart);

    public static void TryUpdateBlocksVisibility() => Proxy.TryUpdateBlocksVisibility();

    public static Bounds ComputeBounds() => Proxy.ComputeBounds();

    /// <summary>
    /// Null is a possible result here and in GetShadowProbeReceiver, while GetClimateNames is
    /// declared to return a list in all cases.
    /// </summary>
    public static MinorMaterials? GetMinorMaterials() => Proxy.GetMinorMaterials();

    public static List<string> GetClimateNames() => Proxy.GetClimateNames();

    public static IShadowProbesReceiver? GetShadowProbeReceiver(SceneObject sceneObject) => Proxy.GetShadowProbeReceiver(sceneObject);
}
