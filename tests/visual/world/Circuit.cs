/*
 * Loads a circuit and lets the user fly over it with a free camera. Environment variables choose
 * the circuit, the render option, the time of day and the first view. The order in Build matters:
 * the render option is set before the circuit loads, and ChooseView runs after it because a view
 * along the road reads CurrentTrack.
 */
using Zorvik.Inputs;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using ZorvikCommon.Debug;

namespace Zorvik.Visual.World;

/// <summary>A complete circuit, as it ships.</summary>
public sealed class Circuit : VisualScene
{
    public override string Shows =>
        "a circuit above its first corner. Fly with W, A, S, D, R, F and the mouse, faster with space, or with a gamepad";
    public override string Variables =>
        """
            LOOK_LEVEL=Valdoro: another circuit
            LOOK_TIME=Evening: the time of day; also Morning and Midday
            LOOK_FROM=-60,45,330,60,0,470: position of the camera and its target
            LOOK_ALONG=12.5,1.2,3: view along the road from the middle of block 12, 1.2 metres up and 3 to the side
            LOOK_OPTION=0: at night, for circuits with lamps such as PortLanterne
            """;
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 0.5f;

    public override void Build()
    {
        // If the variable is missing or not a whole number, the selected option stays as it is.
        if (int.TryParse(Environment.GetEnvironmentVariable("LOOK_OPTION"), out int option))
            RenderSettingsSelector.SetSelectedRenderSettingsOption(option);
        Downloaded.Open();
        Scenes.Load(Environment.GetEnvironmentVariable("LOOK_LEVEL") ?? "Larkmoor", additive: true);
        if (
            Environment.GetEnvironmentVariable("LOOK_TIME") is { } time
            && Scenes.FindComponent<ClimateFilter>(includeInactive: true) is { } filter
        )
        {
            // The words must match exactly. Any other word switches all three off.
            filter.Morning = time == "Morning";
            filter.Midday = time == "Midday";
            filter.Evening = time == "Evening";
            filter.EnableSunElevation = false;
        }
        (Vector3 eye, Vector3 target) = ChooseView();
        Camera camera = AddCamera(eye, target);
        camera.FarPlane = 4000f;
        camera.GetComponent<SunShadows>()!.Distance = 160f;
        // FreeFlyCamera takes over the camera, so the orbit control has to go.
        Engine.EngineObject.Destroy(camera.GetComponent<Orbit>());
        new SceneObject("Devices").AddComponent<ZorvikInputManager>();
        camera.SceneObject.AddComponent<FreeFlyCamera>().Reposition(eye, camera.Transform.Rotation);
    }

    private static (Vector3 Eye, Vector3 Target) ChooseView()
    {
        // Only the first number is required; height and side offset fall back to 1.2 and 0.
        // Without the variable, Read returns null and the pattern doesn't match.
        if (Read("LOOK_ALONG") is [var place, .. var more])
        {
            // 12.5 splits into block 12 and 0.5 of the way along it.
            int block = (int)place;
            float up = more.Length > 0 ? more[0] : 1.2f;
            float aside = more.Length > 1 ? more[1] : 0f;
            Vector3 forward = CurrentTrack.GetTangent(block, place - block).Normalized;
            // The cross product is level and at right angles to the road: for a road along +Z it
            // points to +X.
            Vector3 eye = CurrentTrack.GetPosition(block, place - block) + Vector3.Up * up + Vector3.Cross(Vector3.Up, forward) * aside;
            // Looks 30 ahead and slightly down, by a quarter of the eye height: 0.3 for a height
            // of 1.2.
            return (eye, eye + forward * 30f + Vector3.Down * up * 0.25f);
        }
        // Needs six numbers, the eye first and then the target; fewer would throw below.
        float[] at = Read("LOOK_FROM") ?? [-60f, 45f, 330f, 60f, 0f, 470f];
        return (new Vector3(at[0], at[1], at[2]), new Vector3(at[3], at[4], at[5]));

        static float[]? Read(string name) => Environment.GetEnvironmentVariable(name)?.Split(',').Select(float.Parse).ToArray();
    }
}
