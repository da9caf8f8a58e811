using System.Diagnostics;
using Zorvik.Assets;
using Zorvik.Assets.Startup;
using Zorvik.Graphics;

namespace Zorvik.Visual;

/// <summary>Lists, opens, captures and checks the visual scenes.</summary>
internal static class SceneRunner
{
    private const string Help = """
        ./look                        lists the scenes
        ./look NAME                   opens a scene; Escape closes it
        ./look NAME --shot FILE.png   saves a screenshot; works without a display
        ./look --check [NAME...]      runs all or the matching scenes for a second each, and fails if they log errors
        ... --quality MODE            sets the graphics quality: Low, Medium, High, VeryHigh or Q6
        LOOK_SIZE=960x720 ./look ...  sets the size of the window
        LOOK_LANGUAGE=ger ./look ...  sets the language of screens and menus
        LOOK_NAME=WWWWWWWW ./look ... gives the players on a screen a name that is hard to fit
        Other variables are listed below their scenes.
        """;

    private const double MaxLoadingSeconds = 20.0;

    /// <summary>
    /// Environment variable with the path of the data folder. Scenes that start a second game set it, because two games can't share a folder.
    /// </summary>
    internal const string DataVariable = "SCENE_DATA";

    /// <summary>Differs from the game's data folder, so that scenes don't change a developer's own career.</summary>
    private static readonly string _dataFolder = Environment.GetEnvironmentVariable(DataVariable)
        ?? Path.Combine(AppContext.BaseDirectory, "data");

    private static readonly List<string> _errors = [];

    private static GraphicsQualityMode _quality = GraphicsQualityMode.VeryHigh;

    private static (int Width, int Height) Size =>
        Environment.GetEnvironmentVariable("LOOK_SIZE")?.Split('x') is [var width, var height]
            ? (int.Parse(width), int.Parse(height))
            : (1280, 720);

    /// <summary>The quality from the --quality option. Null if the option is missing.</summary>
    public static GraphicsQualityMode? WantedQuality { get; private set; }

    /// <summary>Whether a screenshot will be saved. If so, scenes can skip drawing until shortly before it.</summary>
    public static bool IsSavingScreenshots { get; private set; }

    public static int Run(string[] args)
    {
        List<VisualScene> scenes = Find();
        if (args is [.. var others, "--quality", var mode] && Enum.TryParse(mode, ignoreCase: true, out _quality))
        {
            args = others;
            WantedQuality = _quality;
        }
        if (args is ["--check", .. var chosen])
        {
            return Check(
                chosen.Length == 0
                    ? scenes
                    : scenes.Where(scene => chosen.Any(name => scene.Name.Contains(name, StringComparison.OrdinalIgnoreCase)))
            );
        }
        if (args.Length == 0 || args[0].StartsWith('-'))
            return List(scenes);
        if (scenes.Find(scene => scene.Name == args[0]) is not { } chosenScene)
        {
            Console.Error.WriteLine($"There is no scene {args[0]}.");
            List(scenes);
            return 1;
        }
        try
        {
            if (args is [_, "--shot", var file])
                return SaveScreenshot(chosenScene, file);
            Start(chosenScene, Size.Width, Size.Height);
            new SceneObject("Escape").AddComponent<EscapeQuits>();
            GameLoop.Run();
            GameLoop.Stop();
            return 0;
        }
        catch (InvalidOperationException error) when (!GameLoop.IsRunning)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    private static List<VisualScene> Find() =>
        [
            .. typeof(SceneRunner)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(VisualScene)) && !type.IsAbstract)
                .Select(type => (VisualScene)Activator.CreateInstance(type)!)
                .OrderBy(scene => scene.Name),
        ];

    private static int List(List<VisualScene> scenes)
    {
        Console.WriteLine(Help);
        Console.WriteLine();
        int width = scenes.Max(scene => scene.Name.Length);
        foreach (VisualScene scene in scenes)
        {
            Console.WriteLine($"{scene.Name.PadRight(width)}  {scene.Shows}");
            foreach (string line in scene.Variables.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                Console.WriteLine($"{new string(' ', width)}    {line}");
        }
        return 0;
    }

    private static int SaveScreenshot(VisualScene scene, string file)
    {
        IsSavingScreenshots = true;
        Start(scene, Size.Width, Size.Height);
        for (float time = 0f; time < scene.ScreenshotTime; time += 1f / 30f)
            GameLoop.Step(1.0 / 30);
        File.WriteAllBytes(file, scene.TakePicture().EncodePng());
        GameLoop.Stop();
        return 0;
    }

    /// <summary>Runs scenes in small windows and for few frames, because the machine may have no graphics card.</summary>
    private static int Check(IEnumerable<VisualScene> scenes)
    {
        // Retries for scenes that failed because the machine was busy.
        int passed = 0;
        int failed = 0;
        int secondTries = 4;
        if (Directory.Exists(_dataFolder))
            Directory.Delete(_dataFolder, recursive: true);
        // Keeps a virtual screen open between the scenes. The screen would otherwise restart when a window closes, and the next scene could fail.
        SDL.SDL3.SDL_InitSubSystem(SDL.SDL_InitFlags.SDL_INIT_VIDEO);
        Log.Written += RecordError;
        foreach (VisualScene scene in scenes)
        {
            long start = Stopwatch.GetTimestamp();
            bool isFine = Passes(scene);
            if (!isFine && secondTries-- > 0)
            {
                Console.WriteLine($"{scene.Name} failed. Trying again:");
                PrintErrors();
                isFine = Passes(scene);
            }
            if (isFine)
                passed++;
            else
                failed++;
            Console.WriteLine($"{(isFine ? "ok    " : "FAILED")} {scene.Name} ({Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s)");
            PrintErrors();
        }
        Console.WriteLine($"{passed} passed, {failed} failed");
        return failed == 0 ? 0 : 1;

        static void PrintErrors()
        {
            foreach (string error in _errors.Distinct())
                Console.WriteLine($"       {error}");
        }
    }

    private static bool Passes(VisualScene scene)
    {
        const int frames = 20;
        _errors.Clear();
        try
        {
            Start(scene, 480, 270);
            for (int i = 0; i < frames; i++)
                GameLoop.Step(1.0 / frames);
            // Some scenes load in the background first.
            long loading = Stopwatch.GetTimestamp();
            while (IsPlain(Screen.Capture()))
            {
                if (Stopwatch.GetElapsedTime(loading).TotalSeconds > MaxLoadingSeconds)
                    throw new TimeoutException("The image is still a single colour");
                GameLoop.Step(1.0 / frames);
            }
        }
        catch (Exception error)
        {
            _errors.Add(error.ToString());
        }
        GameLoop.Stop();
        return _errors.Count == 0;
    }

    private static void Start(VisualScene scene, int width, int height)
    {
        Directory.CreateDirectory(_dataFolder);
        if (scene.NeedsContent)
            AssetsBuilder.Build(Path.Combine(AppContext.BaseDirectory, "content"));
        GameLoop.Start(
            new GameOptions
            {
                HasWindow = true,
                Title = scene.Name,
                Width = width,
                Height = height,
                FullScreen = false,
                ReportDrawingFaults = true,
                DataFolder = _dataFolder,
            }
        );
        StaticConstructorAttribute.Initialize();
        QualityProfiles.AddManager(new SceneObject("Quality"), _quality);
        scene.Build();
    }

    private static bool IsPlain(Texture picture)
    {
        Color32[] pixels = picture.GetPixels32();
        return pixels.All(pixel => pixel.Equals(pixels[0]));
    }

    private static void RecordError(string message, string stackTrace, LogLevel level)
    {
        if (level is not (LogLevel.Error or LogLevel.Exception or LogLevel.Assert))
            return;
        lock (_errors)
            _errors.Add(message);
    }

    private sealed class EscapeQuits : Component
    {
        protected override void OnFrame()
        {
            if (Keyboard.WasPressed(Key.Escape))
                GameLoop.Quit();
        }
    }
}
