using Zorvik.Rendering;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>A whole circuit, as it ships.</summary>
public sealed class Circuit : VisualScene
{
    public override string Shows => "the circuit of the test drive, seen over the first corner";
    public override bool NeedsContent => true;
    public override float PictureTime => 0.5f;

    public override void Build()
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("LOOK_OPTION"), out int option)) RenderSettingsSelector.SetSelectedRenderSettingsOption(option);
        Scenes.Load(Environment.GetEnvironmentVariable("LOOK_LEVEL") ?? "Larkmoor", additive: true);
        if (Environment.GetEnvironmentVariable("LOOK_TIME") is { } time && Scenes.FindComponent<ClimateFilter>(includeInactive: true) is { } filter)
        {
            (filter.Morning, filter.Midday, filter.Evening) = (time == "Morning", time == "Midday", time == "Evening");
            filter.EnableSunElevation = false;
        }
        string? view = Environment.GetEnvironmentVariable("LOOK_FROM");
        float[] at = view is null ? [-60f, 45f, 330f, 60f, 0f, 470f] : [.. view.Split(',').Select(float.Parse)];
        Camera camera = AddCamera(new Vector3(at[0], at[1], at[2]), new Vector3(at[3], at[4], at[5]));
        camera.FarPlane = 4000f;
        camera.GetComponent<SunShadows>()!.Distance = 160f;
    }
}
