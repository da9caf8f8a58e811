using Zorvik.Kivo.Circuits;
using Zorvik.TrackNetwork;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>
/// Checks that a race only hides sections of the track that can't be seen. Every 100 m of a lap, the scene compares the view with and without these
/// sections.
/// </summary>
public sealed class SightAroundTheLap : VisualScene
{
    private const float Distance = 100f;

    public override string Shows =>
        "a circuit from the road, with hidden parts omitted. Each image is compared with one that has all parts";
    public override string Variables =>
        """
            LOOK_LEVEL=Valdoro: another circuit
            LOOK_SECONDS=60: time of the screenshot in seconds
            LOOK_DIFFERENCES=FOLDER: saves both images there where they differ
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => float.TryParse(Environment.GetEnvironmentVariable("LOOK_SECONDS"), out float time) ? time : 1f;

    public override void Build()
    {
        Downloaded.Open();
        Scenes.Load(Environment.GetEnvironmentVariable("LOOK_LEVEL") ?? "Larkmoor", additive: true);
        Camera camera = AddCamera(Vector3.Up * 2f, Vector3.Forward);
        camera.FarPlane = 4000f;
        Engine.EngineObject.Destroy(camera.GetComponent<Orbit>());
        camera.SceneObject.AddComponent<Traveller>();
    }

    private sealed class Traveller : Component
    {
        private readonly RenderTexture _picture = new(480, 270, 24);
        private int _places;
        private int _hidden;
        private int _renderers;
        private int _taken;
        private bool _isDone;

        protected override void OnLateFrame()
        {
            if (_isDone || KivoTrack.Current is not { Deformer.Deformed: true, Visibility: KivoTrackVisibilty sight } track)
                return;
            float left = _places++ * Distance;
            RoadArc? at = null;
            foreach (RoadArc arc in track.RoadGraph.Arcs)
            {
                if (left < arc.Length)
                {
                    at = arc;
                    break;
                }
                left -= arc.Length;
            }
            if (at is null)
            {
                _isDone = true;
                Log.Info($"{_renderers / (2f * (_places - 1f)):0} active renderers per view");
                Log.Info($"{_places - 1} positions around the lap, {_hidden / (2f * (_places - 1f)):0.0} hidden trunks per view");
                return;
            }
            CubicBezier road = at.GetBezier();
            float time = left / at.Length;
            Vector3 forward = road.GetTangent(time).Normalized;
            Transform.Position = road.GetPosition(time) + Vector3.Up * 1.6f;
            foreach (Vector3 way in new[] { -forward, forward })
            {
                Transform.Rotation = Quaternion.LookRotation(way, Vector3.Up);
                Compare(sight, way);
            }
        }

        /// <summary>Saves both images of a view that differs, if LOOK_DIFFERENCES names a folder.</summary>
        private void Keep(Color32[] usual, Color32[] whole)
        {
            if (Environment.GetEnvironmentVariable("LOOK_DIFFERENCES") is not { } folder)
                return;
            foreach ((string name, Color32[] pixels) in new[] { ("usual", usual), ("whole", whole) })
            {
                var picture = new Texture(_picture.Width, _picture.Height);
                picture.SetPixels(pixels);
                File.WriteAllBytes(Path.Combine(folder, $"{_places - 1:00}-{_taken}-{name}.png"), picture.EncodePng());
            }
            _taken++;
        }

        private void Compare(KivoTrackVisibilty sight, Vector3 way)
        {
            sight.Update(Transform.Position, way);
            int block = sight.CameraNearestBlockIndex;
            List<int> hidden = sight.HiddenBlocks[block];
            _hidden += hidden.Count;
            _renderers += Scenes.FindComponents<MeshRenderer>().Count(static renderer => renderer.IsActiveAndEnabled);
            Color32[] usual = Take();
            sight.HiddenBlocks[block] = [];
            sight.Update(Transform.Position, way);
            Color32[] whole = Take();
            sight.HiddenBlocks[block] = hidden;
            int different = usual.Zip(whole).Count(static pair => !pair.First.Equals(pair.Second));
            if (different == 0)
                return;
            Keep(usual, whole);
            Log.Error($"{different} pixels differ {(_places - 1) * Distance} m after the start line, looking towards {way}");
        }

        private Color32[] Take()
        {
            Camera camera = GetComponent<Camera>()!;
            camera.TargetTexture = _picture;
            camera.Render();
            camera.TargetTexture = null;
            return _picture.ReadBack().GetPixels32();
        }
    }
}
