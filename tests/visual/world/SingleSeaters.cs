namespace Zorvik.Visual.World;

/// <summary>The three cars as the game loads them, with their driver; a fourth shows the level of detail for far away.</summary>
public sealed class SingleSeaters : VisualScene
{
    public override string Shows => "the three teams' cars and their driver, from the content that ships";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Daylight.Create(40f, 150f);
        string? view = Environment.GetEnvironmentVariable("LOOK_FROM");
        float[] at = view is null ? [4.6f, 1.7f, 5.4f, 0.4f, 0.5f, 0.2f] : [.. view.Split(',').Select(float.Parse)];
        AddCamera(new Vector3(at[0], at[1], at[2]), new Vector3(at[3], at[4], at[5])).FieldOfView = 42f;
        Camera.Main!.NearPlane = 0.05f;
        Add("Ground", Shapes.Plane(900f, 900f), Paint(Palette.Asphalt, 0.2f, 0.08f), default);
        SceneObject? driver = Resources.Load<SceneObject>("pilot_anim");
        int place = 0;
        foreach (string name in (ReadOnlySpan<string>)["signal", "sea", "plum"])
        {
            SceneObject car = EngineObject.Clone(LoadShipped<SceneObject>($"vehicles/models/{name}"));
            car.Transform.Position = new Vector3(place * -2.9f, 0f, place * -1.4f);
            place++;
            EngineObject.Clone(driver!, car.Transform.Find("Bundle/H_Pilot")!);
        }
    }
}
