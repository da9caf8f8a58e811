namespace Zorvik.TrackNetwork;

/// <summary>Gives things beside the road the sound that one hears in passing.</summary>
public sealed class AudioDeformer : PivotDeformer
{
    /// <summary>The sound of things that stand where this one does.</summary>
    public static SceneObject? GetAudioModel(BlockModel model, IDeformedTrack track) => model.DeformPart == DeformPart.Extra || string.IsNullOrEmpty(model.BankName)
        ? null : track.Environment?.Audio?.GetLocator(model.BankName)?.Model;

    /// <summary>Lets a track's scenery be heard. Most tracks have their sounds elsewhere.</summary>
    public override void Create(IDeformedTrack track)
    {
        base.Create(track);
        if (!TrackTools.EditorMode && track is Track { Environment.Audio: not null } own) own.GetOrAddComponent<TrackAudioManager>();
    }

    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = model.Audio;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        Block.Track.AddSound(model, Block, position, rotation, scale);
}
