namespace Zorvik.Visual.World;

/// <summary>
/// Compiles all passes and variants of each shader to find errors. Shows a sphere for each shader, except for skies and full-screen passes.
/// </summary>
public sealed class EveryShader : VisualScene
{
    private const int Columns = 8;

    public override string Shows => "a sphere for each shader of the table. All their variants compile";
    public override float ScreenshotTime => 0.2f;

    public override void Build()
    {
        Daylight.Create(45f, 20f);
        Shader[] shaders = Shader.GetAll();
        int rows = (shaders.Length + Columns - 1) / Columns;
        AddCamera(new Vector3(0f, rows * 1.2f + 5f, -8f - rows), new Vector3(0f, 0.5f, rows * 0.8f));
        Add("Ground", Shapes.Plane(300f, 300f), Paint(Palette.Sand, shine: 0f), default);
        Mesh ball = Shapes.Sphere(0.8f, 32, 16);
        ball.RecalculateTangents();
        for (int i = 0; i < shaders.Length; i++)
        {
            shaders[i].WarmUp();
            // Skies and full-screen passes would cover everything else.
            if (
                shaders[i].Queue <= RenderQueue.Background
                || shaders[i].Definition.Passes[0].State.DepthTest.Equals((StateValue)DepthTest.Always)
            )
                continue;
            Add(
                shaders[i].Name,
                ball,
                new Material(shaders[i]) { Color = Palette.Sea },
                new Vector3(i % Columns * 2f - Columns + 1f, 1f, i / Columns * 2.4f)
            );
        }
    }
}
