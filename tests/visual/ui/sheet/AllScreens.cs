using SkiaSharp;
using Zorvik.Assets;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>
/// Opens every screen that ships in a bundle of its own, in all languages and at three shapes, and reports what a machine can see.
/// LOOK_SCREENS="pause" takes only those whose path holds the word, LOOK_LANGUAGE="ger ita" or "all" names the languages of the picture.
/// </summary>
internal sealed class AllScreens : GameScreen
{
    private const int Height = 720, CellHeight = 270, TitleHeight = 30, Gap = 12, LongSheet = 60;

    private static readonly (string Name, int Width)[] _shapes = [("4:3", 960), ("16:9", 1280), ("21:9", 1680)];

    private readonly Dictionary<(string Screen, Finding Finding), List<string>> _findings = [];
    private Canvas _canvas = null!;
    private Camera _camera = null!;
    private string[] _paths = [];

    public override string Shows => "all screens on one sheet, and what is wrong with them";

    protected override void Show()
    {
        _canvas = Place.GetComponentInParent<Canvas>()!;
        string wanted = Environment.GetEnvironmentVariable("LOOK_SCREENS") ?? "";
        string folder = Path.Combine(Device.ReadOnlyFolder, ContentPaths.Bundles);
        _paths = [.. Directory.EnumerateFiles(Path.Combine(folder, "gui"), "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Where(path => path.Contains(wanted, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal)];
        _camera = new SceneObject("Eye").AddComponent<Camera>();
        (_camera.Clear, _camera.BackgroundColor) = (CameraClear.Color, UiStyle.Ink);
        (_canvas.Mode, _canvas.Camera) = (CanvasMode.Camera, _camera);

        // Every language at the usual shape, and the one with the longest words at all.
        (string, int)[] views = [.. GameTexts.Languages.Select(static language => (language.Code, 1)), ("ger", 0), ("ger", 2)];
        foreach (string path in _paths)
            foreach ((string state, Action<SceneObject> open) in ScreenSamples.Of(path)) Visit(path, state, open, views, draws: false);
        Report();
        (_canvas.Mode, _canvas.Camera, _camera.Enabled) = (CanvasMode.Overlay, null, false);
    }

    public override Texture TakePicture()
    {
        string named = Environment.GetEnvironmentVariable("LOOK_LANGUAGE") ?? "eng";
        string[] languages = named == "all" ? [.. GameTexts.Languages.Select(static language => language.Code)]
            : named.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        (string, int)[] views = [.. languages.SelectMany(static language => _shapes.Select((_, shape) => (language, shape)))];
        (_canvas.Mode, _canvas.Camera, _camera.Enabled) = (CanvasMode.Camera, _camera, true);
        List<(string Path, Texture[] Pictures)> strips = [.. _paths.SelectMany(path => ScreenSamples.Of(path).Select(sample =>
            ($"{path} {sample.State}", Visit(path, sample.State, sample.Open, views, draws: true)))).Where(static strip => strip.Item2.Length > 0)];
        return Compose(strips, views);
    }

    private Texture[] Visit(string path, string state, Action<SceneObject> open, (string Language, int Shape)[] views, bool draws)
    {
        if (LoadShipped<EngineObject>(path) is not SceneObject template || template.Transform is not UiRect) return [];
        SceneObject screen = EngineObject.Clone(template, Place);
        var inspector = new ScreenInspector(_canvas);
        var pictures = new List<Texture>();
        try
        {
            screen.SetActive(true);
            open(screen);
            Wait(0.4f);
            foreach ((string language, int shape) in views)
            {
                LanguageManager.Instance.ChangeLanguage(language, save: false);
                // To find faults a small picture is enough.
                int height = draws ? Height : Height / 4, width = _shapes[shape].Width * height / Height;
                var target = new RenderTexture(width, height, depthBits: 24);
                _camera.TargetTexture = target;
                Wait(0.05f);
                if (draws) pictures.Add(target.ReadBack());
                else foreach (Finding finding in inspector.Inspect(Place.SceneObject)) Remember($"{path} {state}".TrimEnd(), finding, $"{language} {_shapes[shape].Name}");
                _camera.TargetTexture = null;
                EngineObject.DestroyNow(target);
            }
        }
        finally
        {
            // Some open others beside themselves.
            while (Place.ChildCount > 0) EngineObject.DestroyNow(Place.GetChild(0).SceneObject);
            Wait(0.05f);
        }
        return [.. pictures];
    }

    private static void Wait(float seconds)
    {
        for (float time = 0f; time < seconds; time += 0.05f) GameLoop.Step(0.05);
    }

    private void Remember(string path, Finding finding, string view)
    {
        if (!_findings.TryGetValue((path, finding), out List<string>? views)) _findings[(path, finding)] = views = [];
        if (!views.Contains(view)) views.Add(view);
    }

    private void Report()
    {
        foreach (((string path, Finding finding), List<string> views) in _findings)
        {
            string line = $"{path}: {finding.Text} ({(views.Count > 6 ? "everywhere" : string.Join(", ", views))})";
            if (finding.IsFault) Log.Error(line);
            else Log.Info(line);
        }
    }

    /// <summary>A strip of pictures for each screen, its path above. Many strips stand side by side.</summary>
    private static Texture Compose(List<(string Path, Texture[] Pictures)> strips, (string Language, int Shape)[] views)
    {
        int cell = strips.Count > LongSheet ? CellHeight / 2 : CellHeight;
        int strip = views.Sum(view => _shapes[view.Shape].Width * cell / Height + Gap) + Gap, line = cell + TitleHeight + Gap;
        int columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt((float)strips.Count * line / strip)));
        int rows = (strips.Count + columns - 1) / columns;
        return Picture.Draw("Screens", columns * strip, Math.Max(1, rows) * line, canvas =>
        {
            canvas.Clear(UiStyle.Line.ToSkia());
            for (int i = 0; i < strips.Count; i++)
            {
                float x = i % columns * strip + Gap, y = i / columns * line;
                using var font = new SKFont(SKTypeface.Default, 18f);
                using SKPaint ink = Picture.Fill(Color.White);
                canvas.DrawText(strips[i].Path, x, y + 22f, SKTextAlign.Left, font, ink);
                foreach (Texture picture in strips[i].Pictures)
                {
                    float width = picture.Width * cell / (float)picture.Height;
                    using SKImage image = SKImage.FromEncodedData(picture.EncodePng());
                    canvas.DrawImage(image, SKRect.Create(x, y + TitleHeight, width, cell), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
                    x += width + Gap;
                    EngineObject.DestroyNow(picture);
                }
            }
        });
    }
}
