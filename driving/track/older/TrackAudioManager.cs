using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Plays the sounds of objects around the camera, and adapts the track's mixer to the player's speed.</summary>
public sealed class TrackAudioManager : SingletonAutoCreatableForLevel<TrackAudioManager>
{
    public const int DefaultPoolSize = TrackNetwork.TrackAudioManager.DefaultPoolSize;

    private Track? _track;
    private PassingSounds? _sounds;

    /// <summary>Whether the sounds are enabled. Updated when the track has been built and when the main camera changes.</summary>
    public bool Play { get; set; }

    public static void PreDeformTrack(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode)
            return;
        TrackAudioManager manager = Instance;
        manager.HideFlags = HideFlags.None;
        manager.Transform.SetParent(track.Transform);
        manager._track = track;
        manager._sounds = new PassingSounds(track, manager.Transform, DefaultPoolSize);
        Block.PreUninstallEvent += manager.OnPreUninstallBlock;
    }

    public static void PostDeformTrack(Track track, DeformContext context)
    {
        if (TryGetInstance is { } manager)
            manager.Play = Camera.Main is not null;
    }

    /// <summary>Adds the sound of a model, unless there is another sound nearby.</summary>
    public void TryAddAudioSources(Block block, BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        _sounds?.TryAddAudioSources(block, GetNeighbours(block), model, position, rotation, scale);

    protected override void OnWake()
    {
        base.OnWake();
        TrackPlugin.Proxy.MainCameraChanged += OnMainCameraChanged;
    }

    protected override void OnFrame()
    {
        if (!Play || _sounds is null || _track == null || _track.Blocks.Count == 0)
            return;
        // During a rewind the status stays Game, so sounds are also played then.
        bool isSilent = TrackPlugin.Proxy.RaceModeStatus is TrackRaceModeStatus.Pause or TrackRaceModeStatus.Replay;
        _sounds.MoveTo(_track.Blocks[_track.CameraTargetNearestBlockIndex], !isSilent);
        _sounds.UpdateMixer();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Block.PreUninstallEvent -= OnPreUninstallBlock;
        TrackPlugin.Proxy.MainCameraChanged -= OnMainCameraChanged;
        _track = null;
        _sounds = null;
    }

    private static IEnumerable<IDeformedBlock> GetNeighbours(Block block)
    {
        if (block.GetPreviousBlock() is { } previous)
            yield return previous;
        if (block.GetNextBlock() is { } next)
            yield return next;
    }

    /// <summary>Enables the sounds if the new camera has a listener and the game is in a race.</summary>
    private void OnMainCameraChanged(Camera camera) =>
        Play = TrackPlugin.Proxy.RaceModeStatus != TrackRaceModeStatus.Stop && camera.GetComponent<SoundListener>() is not null;

    private void OnPreUninstallBlock(Block block, DeformContext context)
    {
        if (ReferenceEquals(block.Track, _track))
            _sounds?.Uninstall(block);
    }
}
