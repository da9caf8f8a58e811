/*
 * Lays a coloured plate at each shadow probe of four road blocks, so that the measured shade can
 * be compared with the drawn shadow. Build creates the level, aims the camera at the road and puts
 * Plates on the camera's object. Plates waits until the track is deformed, creates its plates in
 * one frame and then switches itself off.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackNetwork;
using Block = Zorvik.OlderTrack.Block;
using Component = Engine.Component;
using Track = Zorvik.OlderTrack.Track;
using TrackShadowProbes = Zorvik.OlderTrack.TrackShadowProbes;

namespace Zorvik.Visual.World;

/// <summary>Compares the measured shade on a road with the shadow that is drawn there.</summary>
public sealed class MeasuredShade : VisualScene
{
    public override string Shows =>
        "a plate for each light probe over the road: white in the light, and dark where the shadow of a barn was measured";

    public override float ScreenshotTime => 1.5f;

    public override void Build()
    {
        Track track = new OlderLevel().Track;
        Vector3 place = track.GetPosition(3.5f);
        Camera camera = AddCamera(place + new Vector3(34f, 46f, -30f), place);
        camera.FarPlane = 2500f;
        camera.SceneObject.AddComponent<Plates>()._track = track;
    }

    private sealed class Plates : Component
    {
        internal Track _track = null!;

        protected override void OnFrame()
        {
            if (!_track.Deformed)
                return;
            List<ShadowProbes> probes = _track.GetComponent<TrackShadowProbes>()!.ShadowProbes;
            var material = new Material(BuiltInShaders.Unlit);
            Mesh plate = Shapes.Plane(3f, 3f);
            // Takes the blocks at positions 2 to 5, so the track needs at least six. The probes
            // are looked up by the block's own Index, not by its position in this range.
            foreach (Block block in _track.Blocks.GetRange(2, 4))
            {
                ShadowProbes grid = probes[block.Index];
                foreach (ShadowProbeBehaviour shown in TrackShadowProbes.CreateShadowProbes(grid, block, _track.Transform, material, plate))
                {
                    shown.intensity = grid.GetIntensity(shown.index);
                    // An intensity of 0 gives the night colour, 1 gives white, and 0.25 lies a
                    // quarter of the way to white.
                    shown.color = Color.Lerp(Palette.Night, Color.White, shown.intensity);
                }
            }
            // Otherwise the next frame would add a second set of plates.
            Enabled = false;
        }
    }
}
