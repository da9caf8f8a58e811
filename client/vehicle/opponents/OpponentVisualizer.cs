/*
 * Shows one row of live figures per rival while a race mode runs. The component follows the game's
 * mode events, keeps the current race in a field, and rebuilds its rows when that race is picked
 * up and again whenever it raises its start event. Each row owns one label in each authored column
 * and copies its controller's values into them once per frame. On destruction the race is released
 * first, then the game's events.
 */
using Vehicle;
using Zorvik.UI;

/// <summary>Displays the performance of each opponent for developers. The table can be dragged.</summary>
public sealed class OpponentVisualizer : DraggableUI
{
    /// <summary>
    /// Shared by all labels, so that the cells of a row have the same text height.
    /// </summary>
    private const float FontSize = 12f;

    [Authored]
    internal UiRect _nameColumn = null!;

    [Authored]
    internal UiRect _ratioColumn = null!;

    [Authored]
    internal UiRect _stateColumn = null!;

    [Authored]
    internal UiRect _baseRatioColumn = null!;

    [Authored]
    internal UiRect _behaviourRatioColumn = null!;

    [Authored]
    internal UiRect _assistancesRatioColumn = null!;

    [Authored]
    internal UiRect _autoLevelRatioColumn = null!;

    [Authored]
    internal UiRect _exhaustionColumn = null!;

    /// <summary>
    /// One entry per displayed rival. An entry owns its labels, so call Delete on it before
    /// dropping it from the list.
    /// </summary>
    private readonly List<OpponentTexts> _controllers = [];
    /// <summary>
    /// Set only between the start and the stop of a race mode. ShowRivals relies on it being set,
    /// which holds because it is called or subscribed only after the assignment.
    /// </summary>
    private IRaceMode? _raceMode;

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        // A mode that is already running has raised its start event before this subscription, so
        // it is handled by hand.
        if (game.CurrentGameMode is { } mode)
            OnGameModeStarted(mode);
    }

    protected override void OnFrame()
    {
        foreach (OpponentTexts rival in _controllers)
            rival.Update();
    }

    protected override void OnDestroy()
    {
        // Done before the game lookup, because the race's event must be released even if the game
        // manager no longer exists.
        if (_raceMode is { } race)
            OnGameModeStopped(race);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        // Modes without racers have nothing to list, so the table ignores them.
        if (mode is not IRaceMode race)
            return;
        _raceMode = race;
        race.RaceStartedEvent += ShowRivals;
        // Shows racers that already exist. The start event rebuilds the rows later, when the
        // line-up may have changed.
        ShowRivals();
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        // Only the watched race is released. The check also covers the case without a race, as a
        // mode never equals null.
        if (!ReferenceEquals(mode, _raceMode))
            return;
        _raceMode.RaceStartedEvent -= ShowRivals;
        _raceMode = null;
    }

    /// <summary>Creates a row for each opponent with a controller. Others, such as ghosts, have none.</summary>
    private void ShowRivals()
    {
        // Clearing the list only forgets the rows. Their labels would stay in the columns below
        // the new ones.
        foreach (OpponentTexts rival in _controllers)
            rival.Delete();
        _controllers.Clear();
        // With four racers, of which one is the main racer and one has no controller, this creates
        // two rows.
        foreach (Racer racer in _raceMode!.Racers)
            if (!ReferenceEquals(racer, _raceMode.MainRacer) && racer.Actor is { Controller: { } controller })
                _controllers.Add(new OpponentTexts(this, controller));
    }

    /// <summary>The row of an opponent.</summary>
    private sealed class OpponentTexts(OpponentVisualizer table, OpponentController controller)
    {
        /// <summary>
        /// These initializers create the labels as soon as the row is constructed. Every row adds
        /// one label to each column, so the columns keep the same order of rivals.
        /// </summary>
        private readonly Label _name = Write(table._nameColumn, controller, "_name");
        private readonly Label _ratio = Write(table._ratioColumn, controller, "_ratio");
        private readonly Label _state = Write(table._stateColumn, controller, "_state");
        private readonly Label _baseRatio = Write(table._baseRatioColumn, controller, "_baseRatio");
        private readonly Label _behaviourRatio = Write(table._behaviourRatioColumn, controller, "_behaviourRatio");
        private readonly Label _assistancesRatio = Write(table._assistancesRatioColumn, controller, "_assistancesRatio");
        private readonly Label _autoLevelRatio = Write(table._autoLevelRatioColumn, controller, "_autoLevelRatio");
        private readonly Label _exhaustionOffset = Write(table._exhaustionColumn, controller, "_exhaustionOffset");

        public void Update()
        {
            // The controller or its car can disappear while the row exists. The labels then keep
            // their last values.
            if (controller == null || controller.Actor is not { } actor)
                return;
            _name.Text = actor.Name;
            _state.Text = $"{controller.State}";
            // Two decimals in the current culture, so 0.876 appears as 0.88 or 0,88.
            _ratio.Text = $"{controller.CurrentAiRatio:F2}";
            _baseRatio.Text = $"{controller.BaseAiRatio:F2}";
            _behaviourRatio.Text = $"{controller.RacingBehaviourRatio:F2}";
            _assistancesRatio.Text = $"{controller.AssistancesRatio:F2}";
            _autoLevelRatio.Text = $"{controller.AutoLevelRatio:F2}";
            _exhaustionOffset.Text = $"{controller.ExhaustionOffset:F2}";
        }

        public void Delete()
        {
            // A label added to the row must also be added here, or it outlives the row.
            Label[] texts = [_name, _ratio, _state, _baseRatio, _behaviourRatio, _assistancesRatio, _autoLevelRatio, _exhaustionOffset];
            foreach (Label text in texts)
                Destroy(text.SceneObject);
        }

        /// <summary>
        /// Static because field initializers can't call instance methods. The object name joins
        /// controller and suffix, so "Car3" and "_ratio" give "Car3_ratio".
        /// </summary>
        private static Label Write(UiRect column, OpponentController controller, string name)
        {
            var holder = new SceneObject(controller.Name + name, typeof(Label)) { Layer = Layers.Ui };
            holder.Transform.SetParent(column, keepWorldPlace: false);
            var text = holder.GetComponent<Label>()!;
            text.FontSize = FontSize;
            text.Alignment = UiAnchor.MiddleCenter;
            return text;
        }
    }
}
