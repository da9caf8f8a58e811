/*
 * Converts a track to bytes and back with one shared serializer setup. Saving first rebuilds the
 * track and detaches its blocks from their scene objects, then serializes the instance. Loading
 * fills a new holder from the bytes before attaching it to a component and starting that.
 */
using System.Collections;

namespace Zorvik.TrackNetwork;

/// <summary>Saves a whole track to bytes in the running game, and restores it.</summary>
public static class TrackSerializer
{
    public static byte[] InGameSerializeTrack(Track track)
    {
        PreSerializeTrack(track);
        var references = new List<EngineObject?>();
        byte[] buffer = track.Component!.DtdInstance!.Serialize(CreateSerializer(), references);
        // An empty list or a single null is accepted, which matches the lone null passed when
        // loading. Anything else is logged, but the bytes are still returned.
        if (references.Count > 1 || references is [not null])
            Log.Error("Track have serialized external references");
        return buffer;
    }

    /// <summary>
    /// The routine is started but not awaited, and saving goes on at once, so the deformation has
    /// to finish within this call.
    /// </summary>
    public static void PreSerializeTrack(Track track) => RoutineManager.Start(DeformTrackRoutine(track));

    /// <summary>Builds the track with its lighting, so that both are saved. This must complete within one frame.</summary>
    public static IEnumerator DeformTrackRoutine(Track track)
    {
        int frame = RoutineManager.CurrentFrame;
        yield return track.Deformer.DeformRoutine(
            new DeformContext
            {
                CalculateLightmaps = true,
                SynchroneDeform = true,
                DisableVersionning = true,
            }
        );
        foreach (Block block in track.Blocks)
            block.SceneObject = null;
        if (RoutineManager.CurrentFrame != frame)
            Log.Error("[TrackBuildProcessor] The track was not complety deformed on the save");
    }

    public static void InGameDeserializeTrack(DtdInstance holder, byte[] buffer)
    {
        holder.Compressed = true;
        holder.Deserialize(buffer, CreateSerializer(), [null]);
    }

    /// <summary>Restores a track on a scene object.</summary>
    public static Track InGameDeserializeTrack(SceneObject sceneObject, byte[] buffer)
    {
        // Keeps the new component from creating its own instance, since the restored one is
        // assigned below. The flag is static, so it is reset even if adding the component throws.
        DtdComponent.AutoCreateInstance = false;
        TrackComponent component;
        try
        {
            component = sceneObject.AddComponent<TrackComponent>();
        }
        finally
        {
            DtdComponent.AutoCreateInstance = true;
        }
        var holder = new DtdInstance(typeof(Track));
        InGameDeserializeTrack(holder, buffer);
        component.DtdInstance = holder;
        component.InGameEditorStart();
        return component.Instance!;
    }

    private static EngineDtdSerializer CreateSerializer() => new(buildMode: false, inGameEditor: true, DtdInstance.CurrentVersion);
}
