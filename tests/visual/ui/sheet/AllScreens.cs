/*
 * Opens the GUI bundles and the race results one after another and hands each open screen to a
 * ScreenSheet, which either looks for layout faults or captures images. Show collects the bundle
 * paths, visits everything once without drawing and logs the findings. TakePicture makes the same
 * round with drawing and joins the images. It relies on the paths and the filter that Show stored,
 * so Show has to run first.
 */
using Zorvik.Assets;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;

namespace Zorvik.Visual;

/// <summary>Opens the game's screens in several languages and aspect ratios, and reports layout problems.</summary>
internal sealed class AllScreens : GameScreen
{
    private static readonly RaceEnd[] _results = [new DuelVictory(), new DuelWon(), new QualifyingEnd(), new GrandPrixRaceEnd()];

    /// <summary>Results that are only captured, not inspected: they contain no elements that the others lack.</summary>
    private static readonly RaceEnd[] _moreResults =
    [
        new DuelLost(),
        new DuelGivenUp(),
        new DuelAhead(),
        new GrandPrixPointless(),
        new GrandPrixGivenUp(),
    ];

    private string[] _paths = [];
    private string _filter = "";

    public override string Shows => "all screens on one sheet, and their layout problems";
    public override string Variables => $"{ScreenSheet.Variables}\nLOOK_SCREENS=pause: only screens whose path contains this word";

    protected override void Show()
    {
        _filter = Environment.GetEnvironmentVariable("LOOK_SCREENS") ?? "";
        string folder = Path.Combine(Device.ReadOnlyFolder, ContentPaths.Bundles);
        // The paths are relative to the bundle folder and use forward slashes, because
        // ScreenSamples compares them exactly with its table. An empty filter lets every path
        // through.
        _paths =
        [
            .. Directory
                .EnumerateFiles(Path.Combine(folder, "gui"), "*", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
                .Where(path => path.Contains(_filter, StringComparison.OrdinalIgnoreCase))
                .Order(StringComparer.Ordinal),
        ];
        VisitAll(draws: false).Report();
    }

    public override Texture TakePicture() => VisitAll(draws: true).Compose();

    private ScreenSheet VisitAll(bool draws)
    {
        using var sheet = new ScreenSheet(draws);
        foreach (string path in _paths)
        {
            foreach ((string state, Action<SceneObject> open) in ScreenSamples.Of(path))
                Visit(sheet, path, state, open);
        }
        foreach (RaceEnd end in draws ? [.. _results, .. _moreResults] : _results)
            if (end.Name.Contains(_filter, StringComparison.OrdinalIgnoreCase))
                Visit(sheet, end);
        // The sheet's camera is destroyed on return. Report and Compose still work afterwards,
        // because they only read the collected findings and images.
        return sheet;
    }

    /// <summary>Visits a result screen, which belongs to a race's scene and has its own canvas.</summary>
    private void Visit(ScreenSheet sheet, RaceEnd end)
    {
        foreach (string language in sheet.LanguagesToOpen)
        {
            LanguageManager.Instance.ChangeLanguage(language, save: false);
            end.ShowIn(Place);
            ScreenSheet.Wait(end.ScreenshotTime);
            // Passing the language makes LookAt skip the views in other languages, since the panel
            // was opened with the texts of this one.
            sheet.LookAt($"{end.Name} {language}", Scenes.FindComponent<GenericEndRacePanel>()!, language);
            RaceEnd.Leave();
        }
    }

    private void Visit(ScreenSheet sheet, string path, string state, Action<SceneObject> open)
    {
        // Assets that aren't scene objects, or whose root isn't a UiRect, can't be shown as a
        // screen and are skipped.
        if (LoadShipped<EngineObject>(path) is not SceneObject template || template.Transform is not UiRect)
            return;
        SceneObject screen = EngineObject.Clone(template, Place);
        try
        {
            screen.SetActive(true);
            open(screen);
            ScreenSheet.Wait(0.4f);
            // Inspects Place instead of the screen, so that screens opened beside it are covered
            // too.
            sheet.LookAt($"{path} {state}".TrimEnd(), Place);
        }
        finally
        {
            // Some screens open others beside themselves.
            while (Place.ChildCount > 0)
                EngineObject.DestroyNow(Place.GetChild(0).SceneObject);
            ScreenSheet.Wait(0.05f);
        }
    }
}
