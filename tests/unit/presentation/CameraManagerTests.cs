/*
 * Tests a camera manager through short scripts of steps, each run by Do against real cameras, and
 * then compares which cameras and sound listeners are active. The constructor prepares the
 * manager, a template for blended views and three inactive cameras, so that a camera can become
 * active only through the manager. Names turns the active components into sorted text, which makes
 * the expected values independent of search order.
 */
namespace Zorvik.Tests.Presentation;

/// <summary>Tests which camera renders and which camera hears the sound.</summary>
public sealed class CameraManagerTests : GameTest
{
    private readonly CameraManager _manager;
    private readonly Dictionary<char, Camera> _cameras = [];

    public CameraManagerTests()
    {
        var holder = new SceneObject("Cameras");
        // The holder stays inactive while the fields are set, so the manager does not wake before
        // it has its settings and the blend template.
        holder.SetActive(false);
        _manager = holder.AddComponent<CameraManager>();
        // This makes the listener on the holder take over when no camera is stacked, which is why
        // the empty cases expect "Cameras".
        _manager._useDefaultListenerWhenNoStackedCameras = true;
        SceneObject blend = new("Blend", typeof(Camera), typeof(SoundListener));
        blend.SetActive(false);
        (_manager._interpolatorTemplate = blend.AddComponent<CameraManagerInterpolator>())._transitionDuration = 0.5f;
        holder.SetActive(true);
        foreach (char name in "ABC")
        {
            SceneObject eye = new($"{name}", typeof(Camera), typeof(SoundListener));
            eye.SetActive(false);
            eye.Transform.Position = Vector3.Right * (name - 'A');
            _cameras[name] = eye.GetComponent<Camera>()!;
        }
    }

    // "+A" adds camera A to the stack, "=A" replaces the top camera with A, "-" removes the top camera, and "xA" destroys A. With "~" in front, the
    // view blends to the new camera. "." waits until the blend is over. "2" in front changes the stack for the other half of the screen.
    [Theory]
    [InlineData("", "", "Cameras")]
    [InlineData("+A", "A", "A")]
    [InlineData("+A +B", "B", "B")]
    [InlineData("+A +B -", "A", "A")]
    [InlineData("+A +B =C", "C", "C")]
    [InlineData("+A +B =C -", "A", "A")]
    [InlineData("+A =A +A -", "", "Cameras")]
    [InlineData("+A - +B", "B", "B")]
    [InlineData("+A +B xB +C", "C", "C")]
    [InlineData("+A +B xB +C -", "A", "A")]
    [InlineData("+A ~+B", "Blend", "Blend")]
    [InlineData("+A ~+B .", "B", "B")]
    [InlineData("+A ~+B ~- .", "A", "A")]
    [InlineData("+A ~+B -", "A", "A")]
    [InlineData("+A ~+B ~+C . - -", "A", "A")]
    [InlineData("+A 2+B", "A B", "A")]
    [InlineData("+A 2+B -", "B", "B")]
    [InlineData("+A 2+B - +C", "B C", "C")]
    [InlineData("2+B +A 2-", "A", "A")]
    [InlineData("2+B 2-", "", "Cameras")]
    public void OnlyTheTopCameraOfEachStackRenders(string happens, string draws, string listens)
    {
        // Empty entries are dropped, so an empty script runs no step, and Do can rely on a first
        // character.
        foreach (string step in happens.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Do(step);
        Assert.Equal(draws, Names(Scenes.FindComponents<Camera>().Where(static camera => camera.IsActiveAndEnabled)));
        Assert.Equal(listens, Names(Scenes.FindComponents<SoundListener>().Where(static listener => listener.IsActiveAndEnabled)));
    }

    /// <summary>
    /// Blended views are clones of the template, so the suffix is cut off to leave "Blend".
    /// </summary>
    private static string Names(IEnumerable<Component> parts) =>
        string.Join(' ', parts.Select(static part => part.Name.Replace("(Clone)", "")).Order());

    private void Do(string step)
    {
        // The prefixes are read in a fixed order, first 2 and then ~. "2~+B" would work, but
        // "~2+B" would keep its 2 after the trimming and end in the default case as a mere wait.
        string frame = step[0] == '2' ? "Half" : "";
        step = step.TrimStart('2');
        CameraTransition way = step[0] == '~' ? CameraTransition.Interpolation_UpdateNone : CameraTransition.Cut;
        step = step.TrimStart('~');
        switch (step[0])
        {
            case '+':
                _manager.PushCamera(_cameras[step[1]], way, frameTag: frame);
                break;
            case '=':
                _manager.ReplaceCamera(_cameras[step[1]], way, frameTag: frame);
                break;
            case '-':
                _manager.PopCamera(way, frameTag: frame);
                break;
            case 'x':
                // The frame lets the destruction take effect before the next step uses the stack.
                EngineObject.Destroy(_cameras[step[1]].SceneObject);
                StepFrames(1);
                break;
            default:
                // Sixty frames are about one second, twice the blend time of 0.5. Any unknown sign
                // also ends up here, so a mistyped step waits instead of failing.
                StepFrames(60);
                break;
        }
    }
}
