using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Lets the things around the camera be heard, and the track's mixer follow the player's speed.</summary>
public sealed class TrackAudioManager : TrackPartComponent
{
    public const int DefaultPoolSize = 40;

    private const int Nowhere = -1;

    /// <summary>For each block what is heard there, with the pool that it came from.</summary>
    private List<(SoundSource Source, SceneObjectPool Pool)>[] _blockAudioSources = [];
    private readonly Dictionary<SceneObject, SceneObjectPool> _pools = new(ReferenceEqualityComparer.Instance);
    private readonly List<Block> _plays = [];
    private int _currentBlockIndex = Nowhere;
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
        if (_poolContainer != null) EngineObject.DestroyNow(_poolContainer);
        (_blockAudioSources, _poolContainer) = ([], null);
    }

    public override void Update()
    {
        base.Update();
        if (Track is not { Deformer.Deformed: true } track) return;
        int index = track.Visibility.CameraNearestBlockIndex;
        if (index != _currentBlockIndex)
        {
            _plays.Clear();
            UpdateAudioSources(TrackPlugin.Proxy.RaceModeStatus == TrackRaceModeStatus.Play, index);
            UpdateAudioSources(play: false, _currentBlockIndex);
            _currentBlockIndex = index;
        }
        UpdateMixer();
    }

    /// <summary>Nothing where another one is heard close by.</summary>
    /// <param name="model">What it sounds like.</param>
    /// <param name="position">Relative to the block.</param>
    public void TryAddAudioSources(Block block, BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Prepare();
        if (!CanAddAudioSource(position + block.Transform!.Position, block)) return;
        SceneObject template = model.SceneObject!;
        if (!_pools.TryGetValue(template, out SceneObjectPool? pool))
            _pools.Add(template, pool = new SceneObjectPool(template, _poolContainer!.Transform, DefaultPoolSize));
        SceneObject made = pool.New();
        made.Tag = DontSave.TagName;
        made.Transform.SetParent(block.Transform, keepWorldPlace: false);
        (made.Transform.LocalPosition, made.Transform.Rotation, made.Transform.LocalScale) = (position, rotation, scale);
        if (made.GetComponent<SoundSource>() is not { } source) return;
        source.Group = TrackPlugin.Proxy.WooshMixer;
        _blockAudioSources[block.Index].Add((source, pool));
    }

    /// <summary>Whether nothing is heard close by, on the block or on its neighbours.</summary>
    public bool CanAddAudioSource(Vector3 worldPosition, Block block)
    {
        float distance = Track!.Environment?.Audio?.WooshMinDistance ?? 0f;
        return IsFree(block) && block.Links.All(IsFree);

        bool IsFree(Block near) =>
            _blockAudioSources[near.Index].TrueForAll(heard => (heard.Source.Transform.Position - worldPosition).SquareLength >= distance * distance);
    }

    private void Prepare()
    {
        if (_poolContainer != null) return;
        _blockAudioSources = [.. Track!.Blocks.Select(static _ => new List<(SoundSource, SceneObjectPool)>())];
        _poolContainer = new SceneObject("AudioPool");
        _poolContainer.Transform.SetParent(Track.Transform, keepWorldPlace: false);
    }

    private void OnPreUninstallBlock(Block block, DeformContext context)
    {
        if (!ReferenceEquals(block.Track, Track) || block.Index >= _blockAudioSources.Length) return;
        foreach ((SoundSource source, SceneObjectPool pool) in _blockAudioSources[block.Index]) pool.Store(source.SceneObject);
        _blockAudioSources[block.Index].Clear();
    }

    /// <summary>On a block and its two neighbours. What plays already goes on.</summary>
    private void UpdateAudioSources(bool play, int index)
    {
        if (index < 0 || index >= _blockAudioSources.Length) return;
        Block block = Track!.Blocks[index];
        UpdateAudioSources(block, play);
        if (block.GetPreviousBlock() is { } previous) UpdateAudioSources(previous, play);
        if (block.GetNextBlock() is { } next) UpdateAudioSources(next, play);
    }

    private void UpdateAudioSources(Block block, bool play)
    {
        if (play) _plays.Add(block);
        else if (_plays.Contains(block)) return;
        foreach ((SoundSource source, _) in _blockAudioSources[block.Index])
        {
            if (source.IsPlaying == play) continue;
            if (play) source.Play();
            else source.Stop();
        }
    }

    private void UpdateMixer()
    {
        if (Track!.Environment?.Audio is not { Mixer: { } mixer } audio || !TrackPlugin.Proxy.GetMainVehicleLongitudinalVelocity(out float velocity)) return;
        foreach (AudioMixerParameter parameter in audio.VehiculeSpeedMixerParameters)
            mixer.Set(parameter.Name, parameter.Curve.Evaluate(velocity * Constants.MpsToKmph));
    }
}
