using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Plays the sounds of objects around the camera, and adapts the track's mixer to the player's speed.</summary>
public sealed class TrackAudioManager : TrackPartComponent
{
    public const int DefaultPoolSize = 40;

    private PassingSounds? _sounds;
    private SceneObject? _poolContainer;

    public override void OnCreate()
    {
        base.OnCreate();
        Block.PreUninstallEvent += OnPreUninstallBlock;
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        Block.PreUninstallEvent -= OnPreUninstallBlock;
        if (_poolContainer != null)
            EngineObject.DestroyNow(_poolContainer);
        _sounds = null;
        _poolContainer = null;
    }

    public override void Update()
    {
        base.Update();
        if (Track is not { Deformer.Deformed: true } track)
            return;
        Prepare()
            .MoveTo(track.Blocks[track.Visibility.CameraNearestBlockIndex], TrackPlugin.Proxy.RaceModeStatus == TrackRaceModeStatus.Play);
        _sounds!.UpdateMixer();
    }

    /// <summary>Adds a sound to a block, unless there is another sound nearby.</summary>
    /// <param name="model">The sound template.</param>
    /// <param name="position">Relative to the block.</param>
    public void TryAddAudioSources(Block block, BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        Prepare().TryAddAudioSources(block, block.Links, model, position, rotation, scale);

    private PassingSounds Prepare()
    {
        if (_sounds is not null)
            return _sounds;
        _poolContainer = new SceneObject("AudioPool");
        _poolContainer.Transform.SetParent(Track!.Transform, keepWorldPlace: false);
        _sounds = new PassingSounds(Track, _poolContainer.Transform, DefaultPoolSize);
        return _sounds;
    }

    private void OnPreUninstallBlock(Block block, DeformContext context)
    {
        if (ReferenceEquals(block.Track, Track))
            _sounds?.Uninstall(block);
    }
}
