using Zorvik.Assets.Series;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>
/// Explores the whole menu by pressing all kinds of controls. On each page, holds the arrow keys until the end of each list, and back to its start.
/// </summary>
public sealed class VisibleSelectionTests : ShippedGameTest
{
    /// <summary>Number of pressed controls of each kind. The first items of some lists differ from the others.</summary>
    private const int PressesPerKind = 3;

    private readonly HashSet<string> _explored = [];
    private readonly HashSet<string> _hidden = [];
    private int _steps;

    private static SceneObject? Selected => EventSystem.Current!.Selected;

    private string FirstState => DataFolder + ".first";

    private static bool IsMenuOpen =>
        GameManager.Instance.CurrentGameModeType == DunvikGameModes.MainMenu && !Transitions.TransitionManager.Instance.IsInTransition;

    [Fact]
    public void SelectionIsVisibleInAllListsOfTheMenu()
    {
        // In this season, players choose one of several cars.
        SetDate(Rules.GrandsPrix!.FindSeason(SeriesIds.TrioSeason)!.Begin.AddDays(1));
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangePlayer(static player =>
        {
            player["ranking"]!["leagueTier"] = 0;
            player["ranking"]!["eliteLeagueTier"] = 3;
            player["ranking"]!["cupsPoints"] = 6400;
            player["ranking"]!["maxCupsPoints"] = 6400;
        });
        Kill();
        CopyFiles(DataFolder, FirstState);
        Restart();
        Explore([]);
        Assert.Empty(_hidden);
        Assert.True(_steps > 400, $"only {_steps} controls were selected");
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(FirstState, recursive: true);
    }

    /// <summary>Presses all new kinds of controls on a page, explores the pages that this opens, and goes through the page's lists.</summary>
    /// <param name="way">The presses that lead from the home page to this page.</param>
    private void Explore(Link[] way)
    {
        Link[] links =
        [
            .. FindControls()
                .Select(static control => new Link(control))
                .GroupBy(static link => link.Kind)
                .Where(kind => _explored.Add(kind.Key))
                .SelectMany(static kind => kind.Take(PressesPerKind)),
        ];
        bool isHere = true;
        foreach (Link link in links)
        {
            if (!isHere || !link.IsUsable)
                Open(way);
            Selectable[] before = FindControls();
            isHere = false;
            // An earlier press may have changed the page, for example by displaying a car that can't be painted.
            if (!link.Press())
            {
                Restart();
                Open(way);
                link.Press();
            }
            if (!IsMenuOpen)
                continue;
            Selectable[] now = FindControls();
            if (now.Any(control => !_explored.Contains(Link.KindOf(control))))
                Explore([.. way, link]);
            else
                isHere = before.SequenceEqual(now);
        }
        if (!isHere)
            Open(way);
        foreach (ScrollView list in Scenes.FindComponents<ScrollView>())
            if (
                Array.Find(FindControls(), control => control.Transform.IsChildOf(list.Content!)) is { } first
                && _explored.Add(Link.KindOf(list))
            )
            {
                EventSystem.Current!.Select(first.SceneObject);
                StepFrames(30);
                Walk(list, list.Horizontal ? Key.RightArrow : Key.DownArrow);
                Walk(list, list.Horizontal ? Key.LeftArrow : Key.UpArrow);
            }
    }

    private void Open(Link[] way)
    {
        if (!IsMenuOpen)
            Restart();
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        for (int i = 0; i < 8 && (BackButton.Instance.HasUsers || !menu.MenuContext!.IsLastContext()); i++)
            OneDevice.Tap(Key.Escape, 20);
        menu.OpenPage(MainMenuPage.Single);
        menu.OpenPage(MainMenuPage.Duel);
        StepFrames(20);
        foreach (Link link in way)
            link.Press();
    }

    /// <summary>Starts the game as it was before the first press.</summary>
    private void Restart()
    {
        Kill();
        Directory.Delete(DataFolder, recursive: true);
        CopyFiles(FirstState, DataFolder);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(100);
        OneDevice.Tap(Key.RightArrow);
    }

    /// <summary>Holds a key until the selection stops or leaves the list.</summary>
    private void Walk(ScrollView list, Key key)
    {
        // Longer than the pause before a held key repeats.
        const int maxPause = 40;
        SceneObject? selected = Selected;
        InputDriver.Press(key);
        for (int i = 0; i < maxPause && selected != null && selected.Transform.IsChildOf(list.Content!); i++)
        {
            float hidden = MeasureHiddenPart(selected);
            StepFrames(1);
            if (ReferenceEquals(selected, Selected))
                continue;
            // While the list scrolls quickly, half of each control is enough to recognise it.
            if (hidden > 0.5f)
                _hidden.Add(Link.KindOf(selected.Transform));
            selected = Selected;
            _steps++;
            i = 0;
        }
        InputDriver.Release(key);
        StepFrames(20);
        if (MeasureHiddenPart(Selected) > 0.01f)
            _hidden.Add(Link.KindOf(Selected!.Transform));
    }

    /// <summary>Returns how much of a control is outside the visible part of its lists, as a fraction of its size.</summary>
    private static float MeasureHiddenPart(SceneObject? control)
    {
        float hidden = 0f;
        if (control == null || control.Transform is not UiRect place)
            return hidden;
        for (Transform? at = place.Parent; at?.GetComponentInParent<ScrollView>() is { } list; at = list.Transform.Parent)
        {
            if (!place.IsChildOf(list.Content!))
                continue;
            Rect window = list.Viewport.Rect;
            Rect bounds = list.Viewport.BoundsOf(place);
            for (int i = 0; i < 2; i++)
            {
                float visible = MathF.Min(bounds.Max[i], window.Max[i]) - MathF.Max(bounds.Min[i], window.Min[i]);
                hidden = MathF.Max(hidden, 1f - visible / MathF.Min(bounds.Size[i], window.Size[i]));
            }
        }
        return hidden;
    }

    /// <summary>Returns the controls that can be selected with keys.</summary>
    private static Selectable[] FindControls() => [.. Selectable.All.Where(IsUsable)];

    private static bool IsUsable(Selectable control) =>
        UINavigationUtils.CanBeSelected(control)
        && control.Navigation.Mode != NavigationMode.None
        && MenuContext.MenuContextManager.GetLastModalContext()?.Handler is var window
        && (window is null || control.Transform.IsChildOf(window.Transform));

    /// <summary>A control that can be found again after a restart of the game.</summary>
    private sealed class Link(Selectable control)
    {
        private Selectable? _control = control;

        public string Kind { get; } = KindOf(control);

        public bool IsUsable => _control != null && IsUsable(_control);

        /// <summary>Returns a text that is the same for all items of a list.</summary>
        public static string KindOf(Component control)
        {
            string kind = control.Name.Length > 0 ? "" : control.GetComponentInChildren<LocalizedRichText>()?.Identifier ?? "";
            for (Transform? at = control.Transform; at is not null; at = at.Parent)
                kind = $"{at.Name.Replace("(Clone)", "").TrimEnd("0123456789 _-".ToCharArray())}/{kind}";
            return kind;
        }

        /// <summary>Presses the control. Returns false if it isn't on the page.</summary>
        public bool Press()
        {
            for (int i = 0; i < 60 && !IsUsable; i++)
            {
                if (_control == null)
                    _control = Array.Find(FindControls(), other => KindOf(other) == Kind);
                StepFrames(1);
            }
            if (!IsUsable)
                return false;
            EventSystem.Current!.Select(_control!.SceneObject);
            UiEvents.Execute(_control.SceneObject, new EventData(EventSystem.Current), UiEvents.Submit);
            StepFrames(40);
            return true;
        }
    }
}
