/*
 * Renders one view in four ways and compares the pixels. Build sets up a grid of houses, a
 * transparent pane and a camera that carries a ZorvikCamera and a Comparison. Comparison takes one
 * capture per frame and then sets the state for the next, so its list of images also tells which
 * step it is at. The order is whole screen with and without the buffer, then a part with and
 * without it.
 */
using Zorvik.Assets.Startup;
using Zorvik.Graphics;

namespace Zorvik.Visual.World;

/// <summary>Checks that a camera's image is the same with and without its own buffer.</summary>
public sealed class CameraBuffer : VisualScene
{
    /// <summary>
    /// Largest accepted difference in a colour channel, on a scale to 255: 2 passes, 3 is an error.
    /// </summary>
    private const int MaxDifference = 2;

    public override string Shows => "a street corner that looks the same on the screen and through a camera's own buffer";

    public override void Build()
    {
        QualityProfiles.Apply(new SceneObject("Level"));
        Daylight.Create(38f, 60f);
        Add("Meadow", Shapes.Plane(200f, 200f), Paint(Palette.Grass, shine: 0f), default);
        Color[] colors = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Leaf];
        // House 7 stands in column 2 of row 1, at x 0 and z 3. It is 4 high, so its centre is at 2
        // and its base on the ground.
        for (int i = 0; i < 25; i++)
        {
            SceneObject house = Add(
                "House",
                Shapes.Box(1.4f, 1f + i % 4, 1.4f, 0.1f),
                Paint(colors[i % 5], 0.6f, 0.4f),
                new Vector3(i % 5 * 3f - 6f, 0.5f + i % 4 * 0.5f, i / 5 * 3f)
            );
            house.Transform.EulerAngles = new Vector3(0f, i * 17f, 0f);
        }
        Add(
            "Pane",
            Shapes.Box(6f, 2f, 0.05f),
            new Material(BuiltInShaders.Glass) { Color = Palette.Sea.WithAlpha(0.4f) },
            new Vector3(0f, 1.5f, -2f)
        );
        Camera camera = AddCamera(new Vector3(5f, 4f, -9f), new Vector3(0f, 1f, 3f));
        // Inactive while components are added, so Presence is set before the camera first runs.
        camera.SceneObject.SetActive(false);
        camera.SceneObject.AddComponent<ZorvikCamera>().Presence = PostEffectPresence.Required;
        camera.SceneObject.AddComponent<Comparison>();
        camera.SceneObject.SetActive(true);
    }

    private sealed class Comparison : Component
    {
        private static readonly Rect _part = new(0.25f, 0.5f, 0.5f, 0.5f);

        private readonly List<Color32[]> _images = [];
        private int _frame;

        /// <summary>Captures the full screen and a part of it, each with and without the buffer.</summary>
        protected override void OnFrame()
        {
            // Skips the first two frames, and stops after the fourth image.
            if (++_frame < 3 || _images.Count == 4)
                return;
            var companion = GetComponent<ZorvikCamera>()!;
            if (companion.Enabled != (companion.ColorSource is not null))
                Log.Error("The camera has a buffer while it is disabled, or none while it is enabled");
            _images.Add(Screen.Capture().GetPixels32());
            // The new state shows in the next capture. After the fourth, the buffer and the full
            // viewport are back.
            companion.Enabled = _images.Count % 2 == 0;
            companion.CameraViewPort = _images.Count is 2 or 3 ? _part : IZorvikCamera.ViewportOne;
            if (_images.Count < 4)
                return;
            Compare("the whole screen", _images[0], _images[1]);
            Compare("a part of the screen", _images[2], _images[3]);
        }

        private static void Compare(string what, Color32[] a, Color32[] b)
        {
            int most = 0;
            // Finds the largest difference in red, green or blue; alpha isn't compared. Both
            // images need the same size, as one index reads both.
            for (int i = 0; i < a.Length; i++)
                most = Math.Max(most, Math.Max(Math.Abs(a[i].R - b[i].R), Math.Max(Math.Abs(a[i].G - b[i].G), Math.Abs(a[i].B - b[i].B))));
            if (most > MaxDifference)
                Log.Error($"Drawing {what} through a buffer changes colours by up to {most} of 255");
            else
                Log.Info($"Buffer and screen match for {what}: differences up to {most} of 255");
        }
    }
}
