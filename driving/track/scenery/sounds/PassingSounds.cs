using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The sounds of objects beside one track. Only sounds near the camera are played.</summary>
public sealed class PassingSounds
{
    private readonly IDeformedTrack _track;

    /// <summary>The sounds of each block, with the pool of each sound.</summary>
    private readonly List<(SoundSource Source, SceneObjectPool Pool)>[] _blockAudioSources;
    private readonly Dictionary<SceneObject, SceneObjectPool> _pools = new(ReferenceEqualityComparer.Instance);
    private readonly List<IDeformedBlock> _plays = [];
    private readonly Transform _container;
    private readonly int _poolSize;
    private IDeformedBlock? _current;
    private bool _isPlaying;

    /// <param name="container">The parent of pooled sounds.</param>
    public PassingSounds(IDeformedTrack track, Transform container, int poolSize)
    {
        _track = track;
        _container = container;
        _poolSize = poolSize;
        _blockAudioSources = new List<(SoundSource, SceneObjectPool)>[track.BlockCount];
        for (int i = 0; i < _blockAudioSources.Length; i++)
            _blockAudioSources[i] = [];
    }

    /// <param name="model">The sound template.</param>
    /// <param name="position">Relative to the block.</param>
    public void TryAddAudioSources(
        IDeformedBlock block,
        IEnumerable<IDeformedBlock> neighbours,
        BlockModel model,
        Vector3 position,
        Quaternion rotation,
        Vector3 scale
    )
    {
        if (!CanAddAudioSource(position + block.Transform!.Position, block, neighbours))
            return;
        SceneObject template = model.SceneObject!;
        if (!_pools.TryGetValue(template, out SceneObjectPool? pool))
        {
            pool = new SceneObjectPool(template, _container, _poolSize);
            _pools.Add(template, pool);
        }
        SceneObject made = pool.New();
        made.Tag = DontSave.TagName;
        made.Transform.SetParent(block.Transform, keepWorldPlace: false);
        made.Transform.LocalPosition = position;
        made.Transform.Rotation = rotation;
        made.Transform.LocalScale = scale;
        if (made.GetComponent<SoundSource>() is not { } source)
            return;
        source.Group = TrackPlugin.Proxy.WooshMixer;
        _blockAudioSources[block.Index].Add((source, pool));
    }

    /// <summary>Returns whether there are no other sounds nearby, on the block or its neighbours.</summary>
    public bool CanAddAudioSource(Vector3 worldPosition, IDeformedBlock block, IEnumerable<IDeformedBlock> neighbours)
    {
        float distance = _track.Environment?.Audio?.WooshMinDistance ?? 0f;
        return IsFree(block) && neighbours.All(IsFree);

        bool IsFree(IDeformedBlock near) =>
            _blockAudioSources[near.Index]
                .TrueForAll(heard => (heard.Source.Transform.Position - worldPosition).SquareLength >= distance * distance);
    }

    /// <summary>Returns the sounds of a block to their pools before the block is removed.</summary>
    public void Uninstall(IDeformedBlock block)
    {
        foreach ((SoundSource source, SceneObjectPool pool) in _blockAudioSources[block.Index])
            pool.Store(source.SceneObject);
        _blockAudioSources[block.Index].Clear();
    }

    /// <summary>Plays the sounds around the camera's block and stops the others. Sounds that stay near the camera aren't interrupted.</summary>
    /// <param name="plays">False to stop all sounds.</param>
    public void MoveTo(IDeformedBlock block, bool plays)
    {
        if (ReferenceEquals(block, _current) && plays == _isPlaying)
            return;
        _isPlaying = plays;
        _plays.Clear();
        UpdateAudioSources(block, plays);
        if (_current is { } former)
            UpdateAudioSources(former, plays: false);
        _current = block;
    }

    /// <summary>Sets the parameters of the track's mixer from the player's speed.</summary>
    public void UpdateMixer()
    {
        if (
            _track.Environment?.Audio is not { Mixer: { } mixer } audio
            || !TrackPlugin.Proxy.GetMainVehicleLongitudinalVelocity(out float velocity)
        )
            return;
        foreach (AudioMixerParameter parameter in audio.VehiculeSpeedMixerParameters)
            mixer.Set(parameter.Name, parameter.Curve.Evaluate(velocity * Constants.MpsToKmph));
    }

    private void UpdateAudioSources(IDeformedBlock block, bool plays)
    {
        UpdateAudioSource(block, plays);
        if (block.Previous is { } previous)
            UpdateAudioSource(previous, plays);
        if (block.Next is { } next)
            UpdateAudioSource(next, plays);
    }

    private void UpdateAudioSource(IDeformedBlock block, bool plays)
    {
        if (plays)
            _plays.Add(block);
        else if (_plays.Contains(block))
            return;
        foreach ((SoundSource source, _) in _blockAudioSources[block.Index])
        {
            if (source.IsPlaying == plays)
                continue;
            if (plays)
                source.Play();
            else
                source.Stop();
        }
    }
}
