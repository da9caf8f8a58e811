/*
 * Makes the engine cover of a car something that players can pull open. Build creates the two
 * sounds as resources, and MakeOpenable fetches them by the same paths, adds the collision boxes
 * to the cover, and connects them to a PartOpener and its sounds. AddMarkers works on its own and
 * gives the car a hidden template for the marker at a handle. The opener finds the cover and its
 * boxes by name, so the constants are used both for creating and for looking up.
 */
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.Vehicle;
using static Zorvik.Vehicle.PartOpener;

namespace Zorvik.Assets.Cars;

/// <summary>Adds a handle, a marker and sounds to a car's engine cover, so that players can open it.</summary>
internal sealed class EngineCover : ContentPiece
{
    private const string Opens = "Sounds/Engine cover opens";
    private const string Closes = "Sounds/Engine cover closes";
    private const string Handle = "Cover_Handle";
    private const string Solid = "Cover_Solid";

    public override void Build(ContentOutput content)
    {
        Wave latch = Wave.Make(0.1f, 620f).Mix(Wave.Make(0.1f, 1490f), 0.5f).WithDecay(0.02f);
        // A rush of air whose filter rises from 700 to 1150 Hz. The gain is half a sine wave, 0 at
        // both ends and highest after 0.25 s, so the noise starts and stops without a click.
        Wave breath = Wave.Noise(0.5f)
            .BandPass(static time => 700f + 900f * time, 1.4f)
            .Gain(static time => MathF.Sin(MathF.PI * time / 0.5f));
        // The pitch falls from 120 to 78 Hz within 0.3 s. When opening, the latch comes before the
        // air; when closing, it follows the thud.
        Wave thud = Wave.Make(0.3f, static time => 120f - 140f * time).WithDecay(0.1f).Mix(Wave.Noise(0.08f).WithDecay(0.015f), 0.25f);
        (string, Wave)[] sounds = [(Opens, latch.Mix(breath, 0.35f, at: 0.04f)), (Closes, thud.Mix(latch, 0.3f, at: 0.05f))];
        foreach ((string path, Wave sound) in sounds)
        {
            content.Resource(
                path,
                new SceneObject(Path.GetFileName(path)).With<SoundSource>(source =>
                {
                    source._group = SoundMixers.Game;
                    source._clip = sound.Normalize(0.4f).ToClip(source.Name);
                    source._playsOnWake = false;
                })
            );
        }
    }

    /// <param name="frame">The object that contains the cover.</param>
    public static void MakeOpenable(SceneObject frame, ContentOutput content)
    {
        SceneObject cover = frame.FindRequired(CarHierarchy.Cover);
        // Place the handle above the centre, so that its marker is away from other parts.
        AddBox(cover, Handle, new Vector3(0f, 0.97f, -1.3f), new Vector3(0.36f, 0.6f, 0.9f));
        AddBox(cover, Solid, new Vector3(0f, 0.75f, -1.2f), new Vector3(0.3f, 0.35f, 1.7f));
        var opener = frame.GetOrAdd<PartOpener>();
        // The opener starts disabled and both boxes inactive, so the cover doesn't react until
        // they are turned on.
        opener.Enabled = false;
        opener._part = OpenablePart.EngineHood;
        opener._partTransformName = cover.Name;
        opener._handleTransformName = Handle;
        opener._partColliderName = Solid;
        opener._rotationAxis = Vector3.Right;
        opener._handlePullDirection = Vector3.Up;
        opener._maxAngle = 36f;
        var sounds = frame.GetOrAdd<PartOpenerSounds>();
        // One sound serves all three closing speeds, and one pack serves the doors and the hood.
        SoundSource closes = content.From<EngineCover, SceneObject>(Closes).GetComponent<SoundSource>()!;
        var pack = content.Data<PartSoundPack>("Engine cover", pack =>
        {
            pack._open = content.From<EngineCover, SceneObject>(Opens).GetComponent<SoundSource>()!;
            pack._closeLow = closes;
            pack._closeMedium = closes;
            pack._closeHigh = closes;
        });
        sounds._leftDoorSoundPack = pack;
        sounds._rightDoorSoundPack = pack;
        sounds._hoodSoundPack = pack;
        sounds._soundSettings = content.Data<PartOpenerSoundSettings>("Speeds of covers");
    }

    /// <summary>Adds the template for the markers at a car's handles. The close-up view shows them.</summary>
    public static void AddMarkers(SceneObject car)
    {
        Canvas board = UiKit.Screen("Mark");
        // A scaler fits a canvas to the screen, but this one stands in the world at a fixed size:
        // 100 units * 0.0016 = 0.16 m.
        EngineObject.DestroyNow(board.GetComponent<CanvasScaler>());
        // Touches must reach the handle.
        EngineObject.DestroyNow(board.GetComponent<GraphicRaycaster>());
        board.Mode = CanvasMode.World;
        board.Transform.SetParent(car.Transform);
        board.UiRect.SizeDelta = new Vector2(100f, 100f);
        board.UiRect.LocalScale = Vector3.One * 0.0016f;
        var mark = board.SceneObject.AddComponent<PartOpenerIcon>();
        mark._alwaysFacingCamera = true;
        // The shapes start with an alpha of 0, so an active marker remains invisible until its
        // alpha is raised.
        mark._iconLarge = UiKit.Shape(board, UiShapes.Ring, UiStyle.Gold.WithAlpha(0f), "Ring").Fill();
        mark._iconSmall = UiKit.Shape(board, UiShapes.Disc, UiStyle.Text.WithAlpha(0f), "Disc").At(UiAnchor.MiddleCenter, 0f, 0f, 34f, 34f);
        // The arrow shape points right when it isn't turned, and positive angles turn it
        // counter-clockwise. Each arrow sits 90 units from the centre and points away from it.
        mark._leftArrow = Arrow(-90f, 0f, 180f);
        mark._rightArrow = Arrow(90f, 0f, 0f);
        mark._topArrow = Arrow(0f, 90f, 90f);
        mark._bottomArrow = Arrow(0f, -90f, -90f);
        board.SceneObject.SetActive(false);
        var marks = car.GetOrAdd<PartOpenerUI>();
        marks._partOpenerIconTemplate = mark;
        marks._showsIconsImmediately = true;

        Image Arrow(float x, float y, float turn)
        {
            Image arrow = UiKit.Shape(board, UiShapes.Next, UiStyle.Gold.WithAlpha(0f), "Arrow").At(UiAnchor.MiddleCenter, x, y, 70f, 70f);
            arrow.Transform.LocalEulerAngles = new Vector3(0f, 0f, turn);
            return arrow;
        }
    }

    /// <summary>Adds a box collider. It's only active during a close-up of the car.</summary>
    /// <param name="at">Position in the car's space.</param>
    private static void AddBox(SceneObject cover, string name, Vector3 at, Vector3 size) =>
        cover.Child(name, at - CarBody.CoverHinge).With<BoxCollider>(box => box._size = size).Deactivate();
}
