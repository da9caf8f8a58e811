using SkiaSharp;
using Zorvik.Assets;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Localization;

namespace Zorvik.Visual;

/// <summary>Shows screens in several languages and aspect ratios. Finds faults, or captures images for one sheet.</summary>
internal sealed class ScreenSheet : IDisposable
{
    /// <summary>Help text for LOOK_LANGUAGE, an environment variable of all scenes that use a sheet.</summary>
    public const string Variables = "LOOK_LANGUAGE=\"ger ita\" or all: the languages of the sheet";

    private const int Height = 720;
    private const int CellHeight = 270;
    private const int TitleHeight = 30;
    private const int Gap = 12;
    private const int LongSheet = 60;

    private static readonly (string Name, int Width)[] _shapes = [("4:3", 960), ("16:9", 1280), ("21:9", 1680)];

    /// <summary>Every language in 16:9, and the language with the longest words in the other two ratios.</summary>
    private static readonly (string Language, int Shape)[] _usualViews =
    [
        .. GameTexts.Languages.Select(static language => (language.Code, 1)),
        ("ger", 0),
        ("ger", 2),
    ];

    private readonly Dictionary<(string Screen, Finding Finding), List<string>> _findings = [];
    private readonly List<(string Path, Texture[] Pictures)> _strips = [];
    private readonly (string Language, int Shape)[] _views;
    private readonly bool _draws;
    private readonly Camera _camera;

    /// <param name="draws">Whether to capture images in the languages of LOOK_LANGUAGE instead of looking for faults.</param>
    public ScreenSheet(bool draws)
    {
        _draws = draws;
        string named = Environment.GetEnvironmentVariable("LOOK_LANGUAGE") ?? "eng";
        string[] languages =
            named == "all"
                ? [.. GameTexts.Languages.Select(static language => language.Code)]
                : named.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _views = draws ? [.. languages.SelectMany(static language => _shapes.Select((_, shape) => (language, shape)))] : _usualViews;
        _camera = new SceneObject("Eye").AddComponent<Camera>();
        _camera.Clear = CameraClear.Color;
        _camera.BackgroundColor = UiStyle.Ink;
        _camera.CullingMask = 1 << Layers.Ui;
    }

    /// <summary>
    /// Languages for screens that only set their texts when they open. To find faults, the language with the longest words is enough.
    /// </summary>
    public IEnumerable<string> LanguagesToOpen => _draws ? _views.Select(static view => view.Language).Distinct() : ["ger"];

    public static void Wait(float seconds)
    {
        for (float time = 0f; time < seconds; time += 0.05f)
            GameLoop.Step(0.05);
    }

    /// <param name="screen">The parent of all elements to inspect.</param>
    /// <param name="onlyLanguage">The language in which the screen was opened, if its texts don't change afterwards.</param>
    public void LookAt(string name, Component screen, string? onlyLanguage = null)
    {
        Canvas canvas = (screen.GetComponentInParent<Canvas>() ?? screen.GetComponentInChildren<Canvas>())!.Root;
        CanvasMode mode = canvas.Mode;
        Camera? camera = canvas.Camera;
        canvas.Mode = CanvasMode.Camera;
        canvas.Camera = _camera;
        var inspector = new ScreenInspector(canvas);
        var pictures = new List<Texture>();
        foreach ((string language, int shape) in _views)
        {
            if (onlyLanguage is not null && language != onlyLanguage)
                continue;
            LanguageManager.Instance.ChangeLanguage(language, save: false);
            // A small image is enough to find faults.
            int height = _draws ? Height : Height / 4;
            int width = _shapes[shape].Width * height / Height;
            var target = new RenderTexture(width, height, depthBits: 24);
            _camera.TargetTexture = target;
            Wait(0.05f);
            if (_draws)
                pictures.Add(target.ReadBack());
            else
                foreach (Finding finding in inspector.Inspect(screen.SceneObject))
                    AddFinding(name, finding, $"{language} {_shapes[shape].Name}");
            _camera.TargetTexture = null;
            EngineObject.DestroyNow(target);
        }
        canvas.Mode = mode;
        canvas.Camera = camera;
        if (_draws)
            _strips.Add((name, [.. pictures]));
    }

    public void Report()
    {
        foreach (((string path, Finding finding), List<string> views) in _findings)
        {
            string line = $"{path}: {finding.Text} ({(views.Count > 6 ? "everywhere" : string.Join(", ", views))})";
            if (finding.IsFault)
                Log.Error(line);
            else
                Log.Info(line);
        }
    }

    public void Dispose() => EngineObject.DestroyNow(_camera.SceneObject);

    private void AddFinding(string path, Finding finding, string view)
    {
        if (!_findings.TryGetValue((path, finding), out List<string>? views))
        {
            views = [];
            _findings[(path, finding)] = views;
        }
        if (!views.Contains(view))
            views.Add(view);
    }

    /// <summary>Returns the sheet. Each screen has a strip of images under its path.</summary>
    public Texture Compose()
    {
        int cell = _strips.Count > LongSheet ? CellHeight / 2 : CellHeight;
        int strip = _views.Sum(view => _shapes[view.Shape].Width * cell / Height + Gap) + Gap;
        int line = cell + TitleHeight + Gap;
        int columns = Math.Max(1, (int)MathF.Round(MathF.Sqrt((float)_strips.Count * line / strip)));
        int rows = (_strips.Count + columns - 1) / columns;
        return Picture.Draw("Screens", columns * strip, Math.Max(1, rows) * line, canvas =>
        {
            canvas.Clear(UiStyle.Line.ToSkia());
            for (int i = 0; i < _strips.Count; i++)
            {
                float x = i % columns * strip + Gap;
                float y = i / columns * line;
                using var font = new SKFont(SKTypeface.Default, 18f);
                using SKPaint ink = Picture.Fill(Color.White);
                canvas.DrawText(_strips[i].Path, x, y + 22f, SKTextAlign.Left, font, ink);
                foreach (Texture picture in _strips[i].Pictures)
                {
                    float width = picture.Width * cell / (float)picture.Height;
                    using SKImage image = SKImage.FromEncodedData(picture.EncodePng());
                    canvas.DrawImage(
                        image,
                        SKRect.Create(x, y + TitleHeight, width, cell),
                        new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
                    );
                    x += width + Gap;
                    EngineObject.DestroyNow(picture);
                }
            }
        });
    }
}
