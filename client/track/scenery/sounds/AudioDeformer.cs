namespace Zorvik.TrackNetwork;

/// <summary>Gives things beside the road the sound that one hears in passing.</summary>
public sealed class AudioDeformer : PivotDeformer
{
    private TrackAudioManager? _audioManager;

    public TrackAudioManager? AudioManager { get => _audioManager; set => _audioManager = value; }

    /// <summary>What things sound like that stand where this one does.</summary>
    public static SceneObject? GetAudioModel(BlockModel model, Track track) => model.DeformPart == DeformPart.Extra || string.IsNullOrEmpty(model.BankName)
        ? null : track.Environment?.Audio?.GetLocator(model.BankName)?.Model;

    public override void Create(Track track)
    {
        base.Create(track);
        // Most tracks have their sounds elsewhere.
        if (!TrackTools.EditorMode && track.Environment?.Audio is not null) _audioManager = track.GetOrAddComponent<TrackAudioManager>();
    }

    public override bool TryAdd(BlockModel model, Track track, out bool addModel) => addModel = model.Audio;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        _audioManager?.TryAddAudioSources(Block, model, position, rotation, scale);
}
