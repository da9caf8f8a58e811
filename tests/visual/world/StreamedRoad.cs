/*
 * Flies the camera over the road of the inherited scene while the track streams its blocks. Begin
 * switches streaming on and gives track and road to a Flight on the camera's object. Flight
 * derives the camera's place from one distance along the road, which grows with frame time.
 */
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>A road of which only the visible part exists.</summary>
public sealed class StreamedRoad : BentBlocks
{
    public override string Shows => "a flight along the winding road, whose blocks are built ahead of the camera and removed behind it";
    public override string Variables => "";
    public override float ScreenshotTime => 4f;

    private protected override void Begin(Track track, Road road, Camera camera)
    {
        track.Streaming.Enabled = true;
        var flight = camera.SceneObject.AddComponent<Flight>();
        flight.Track = track;
        flight.Road = road;
    }

    private sealed class Flight : Engine.Component
    {
        private const float Speed = 45f;
        private const float Height = 9f;
        private const float Ahead = 50f;

        private float _way = 560f;
        private bool _streams;

        public Track Track { get; set; } = null!;
        public Road Road { get; set; } = null!;

        protected override void OnFrame()
        {
            Transform.Position = Road.At(_way).Position + Vector3.Up * Height;
            Transform.LookAt(Road.At(_way + Ahead).Position);
            // The camera already takes its place above, but it waits there until the track is
            // deformed. Streaming therefore starts with the camera at the distance of 560.
            if (!Track.Deformer.Deformed)
                return;
            // Starts streaming a single time, on the first frame that gets this far.
            if (!_streams)
                Track.Streaming.ManualStart();
            _streams = true;
            _way += Speed * Clock.FrameTime;
        }
    }
}
