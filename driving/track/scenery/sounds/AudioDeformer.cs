namespace Zorvik.TrackNetwork;

/// <summary>Adds sounds to objects beside the road, which are played when a car passes them.</summary>
public sealed class AudioDeformer : PivotDeformer
{
    /// <summary>Returns the sound template for a model, or null if the model has no sound.</summary>
    public static SceneObject? GetAudioModel(BlockModel model, IDeformedTrack track) =>
        model.DeformPart == DeformPart.Extra || string.IsNullOrEmpty(model.BankName)
            ? null
            : track.Environment?.Audio?.GetLocator(model.BankName)?.Model;

    /// <summary>Adds the audio manager to tracks whose environment has sounds.</summary>
    public override void Create(IDeformedTrack track)
    {
        base.Create(track);
        if (!TrackTools.EditorMode && track is Track { Environment.Audio: not null } own)
            own.GetOrAddComponent<TrackAudioManager>();
    }

    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = model.Audio;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        Block.Track.AddSound(model, Block, position, rotation, scale);
}
