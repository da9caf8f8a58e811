/*
 * Builds one street and shows it through twelve cameras, which share the screen as a grid and
 * carry at most one post-processing effect apiece. Build places the scenery first, then fills an
 * array of effects, then makes a camera for each entry. The place in the array decides the grid
 * cell, so the order must agree with the text in Shows. With, Vignette and Dusk prepare effects
 * and their textures while the array is being filled.
 */
using Zorvik.Assets;
using Zorvik.Assets.Startup;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Made = Zorvik.Assets.Effects.PictureEffects;

namespace Zorvik.Visual.World;

/// <summary>A street towards a low sun, once for each post-processing effect.</summary>
public sealed class PictureEffects : VisualScene
{
    /// <summary>
    /// Columns times Rows must cover the array of effects. A thirteenth entry would get a viewport
    /// with y = -0.33, below the screen.
    /// </summary>
    private const int Columns = 4;
    private const int Rows = 3;

    public override string Shows =>
        "a street with different effects, from the top left: none, tone mapping, vignette, grain; faded edges, speed blur, glow, light shafts; depth of field, anti-aliasing, colour grading, lens flares";

    public override void Build()
    {
        QualityProfiles.Apply(new SceneObject("Level"));
        Daylight.Create(13f, 184f);
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.03f, 0f));
        Add("Road", Shapes.Plane(9f, 400f), Paint(Palette.Asphalt, 0.4f, 0.3f), new Vector3(0f, 0f, 180f));
        var lamp = new Material(BuiltInShaders.Unlit);
        for (int i = 0; i < 14; i++)
        {
            // Even numbers go to the left and odd ones to the right, so houses alternate along the
            // street. The heights follow 5 + (i * 5 % 7): 5, 10, 8, 6 and so on, at most 11.
            float side = i % 2 == 0 ? -1f : 1f;
            float away = i * 7f;
            Add(
                "House",
                Shapes.Box(5f, 5f + i * 5 % 7, 6f, 0.1f),
                Paint(i % 3 == 0 ? Palette.Paper : Palette.Clay),
                new Vector3(side * 9f, 2.5f, away)
            );
            Add("Pole", Shapes.Cylinder(0.06f, 4f, 8), Paint(Palette.Night), new Vector3(side * 5f, 2f, away + 3f));
            Add("Lamp", Shapes.Sphere(0.2f, 10, 6), lamp, new Vector3(side * 5f, 4.1f, away + 3f));
        }
        Add("Car", Shapes.Box(1.8f, 1f, 4.2f, 0.3f), Paint(Palette.Signal, 0.8f, 0.6f), new Vector3(0.8f, 0.6f, 3f));

        PostProcessEffect?[] effects =
        [
            null,
            Made.Make<ToneMappingPostProcess>("Tones", ""),
            Made.Make<VignettingPostProcess>("Corners", "", static corners => corners._vignette = Vignette()),
            Made.Make<FilmGrainPostProcess>("Grain", "", static grain => grain._variance = 0.6f),
            Made.Make<FadePostProcess>("Edges", GameShaders.Fade),
            With(Made.Speed(), static speed =>
            {
                speed._intensity = 1f;
                speed._length = 0.2f;
            }),
            Made.Glow(0.94f, 1.5f),
            Made.Shafts(),
            Made.Focus(9f, 1.4f),
            Made.Smooth(),
            Made.Make<ColorGradingPostProcess>("Dusk", GameShaders.ColorGrading, static grading =>
            {
                grading._grading = Dusk();
                grading._gradingEffect = 1f;
            }),
            Made.Flares(),
        ];
        for (int i = 0; i < effects.Length; i++)
        {
            var eye = new SceneObject("Eye");
            // The object stays inactive until the camera has its viewport and effect, so the
            // components don't start with half of their settings.
            eye.SetActive(false);
            eye.Transform.Position = new Vector3(-1.2f, 2f, -6f);
            eye.Transform.LookAt(new Vector3(0f, 3.6f, 12f));
            eye.AddComponent<Camera>().Depth = i;
            var camera = eye.AddComponent<ZorvikCamera>();
            camera.Presence = PostEffectPresence.Required;
            // Multisampling would already smooth the edges in this cell and hide what the
            // anti-aliasing effect does.
            camera.DisableMSAA = effects[i] is FXAAPostProcess;
            // i / Columns is an integer division and gives the row, counted from the top, while y
            // grows from the bottom. For i = 5 the cell is in column 1 and row 1: x = 0.25, y = 1
            // - 2 / 3 = 0.33.
            camera._cameraViewPort = new Rect(i % Columns / (float)Columns, 1f - (i / Columns + 1f) / Rows, 1f / Columns, 1f / Rows);
            if (effects[i] is { } effect)
                camera._postProcessEffects = [effect];
            eye.SetActive(true);
        }
    }

    /// <summary>
    /// Changes the effect in place and returns the same object, so that a finished effect can be
    /// adjusted inside the array expression. This relies on T being a class; a struct would be
    /// changed as a copy.
    /// </summary>
    private static T With<T>(T effect, Action<T> change)
    {
        change(effect);
        return effect;
    }

    private static Texture Vignette() => Picture.Compute("Corners", 64, 64, static (x, y) =>
        {
            // The brightness falls with the square of the distance from the centre: 1.1 in the
            // middle, 0.7 at the middle of an edge, 0.3 in a corner.
            float light = 1.1f - new Vector2(x - 0.5f, y - 0.5f).SquareLength * 1.6f;
            return new Color(light, light, light);
        });

    /// <summary>Returns a colour table with blue shadows and warm highlights.</summary>
    private static Texture Dusk()
    {
        Texture table = LUTGenerator.GenerateLut(256, 16, static (x, y) =>
        {
            // The table is 16 tiles of 16 by 16 in a row: red grows within a tile, green with y,
            // blue from tile to tile. For x = 37, y = 15 that gives red 5 / 15, green 1 and blue 2
            // / 15.
            var color = new Color(x % 16 / 15f, y / 15f, x / 16 / 15f);
            float light = (color.R + color.G + color.B) / 3f;
            // Keeps 40 percent of the input colour, so hues stay distinguishable under the tint.
            return Color.Lerp(color, Color.Lerp(new Color(0.08f, 0.06f, 0.3f), new Color(1f, 0.85f, 0.6f), light), 0.6f);
        });
        // Without clamping, filtering at the border would mix in the opposite edge, for example
        // full green with none.
        table.Wrap = WrapMode2D.Clamp;
        return table;
    }
}
