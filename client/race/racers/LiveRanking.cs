using Vehicle;

/// <summary>The current order of the cars in a race, sorted by their distance along the racing line.</summary>
public sealed class LiveRanking
{
    private static readonly Comparison<Actor> _comparison = SortActorDelegate;

    private readonly List<Actor> _activeActors = [];
    private readonly List<Actor> _sortedActors = [];
    private List<Actor>? _actors;
    private Actor? _player;
    private Actor? _rival;

    /// <summary>The player's position among all cars, from 1; 0 before the first update.</summary>
    public int PlayerRank { get; private set; }

    /// <summary>The player's index in <see cref="ActiveActors"/>.</summary>
    public int PlayerActiveIndex { get; private set; }
    public int RivalRank { get; private set; }
    public int RivalActiveIndex { get; private set; }

    /// <summary>The cars that are still racing, the leader first.</summary>
    public List<Actor> ActiveActors => _activeActors;

    /// <summary>All cars, the leader first.</summary>
    public List<Actor> SortedActors => _sortedActors;

    /// <summary>Compares two cars by distance, the leader first. Two finished cars are compared by their times.</summary>
    public static int SortActorDelegate(Actor firstActor, Actor secondActor) =>
        firstActor.IsRaceFinished && secondActor.IsRaceFinished
            ? firstActor.RaceTime.CompareTo(secondActor.RaceTime)
            : secondActor.RacingLineDistance.CompareTo(firstActor.RacingLineDistance);

    /// <param name="actors">In the order of the grid. <see cref="Delete"/> clears the list.</param>
    public void Init(List<Actor> actors, Actor? player, Actor? rival)
    {
        _actors = actors;
        _player = player;
        _rival = rival;
        PlayerRank = 0;
        PlayerActiveIndex = 0;
        RivalRank = 0;
        RivalActiveIndex = 0;
        for (int i = 0; i < actors.Count; i++)
        {
            actors[i].InitialRaceRanking = actors[i].RaceRanking = i + 1;
            if (actors[i] is { HasDynamics: true, Dynamics.RacingLineAnalyzer: { } analyzer })
                analyzer.InitialRaceRanking = i + 1;
        }
        _sortedActors.Clear();
        _sortedActors.AddRange(actors);
    }

    /// <summary>Sorts the cars and updates the positions of all cars that are still racing.</summary>
    public void UpdateRanking()
    {
        if (_actors is null || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        if (_sortedActors.Count > 1)
            _sortedActors.Sort(_comparison);
        _activeActors.Clear();
        for (int i = 0; i < _sortedActors.Count; i++)
        {
            Actor actor = _sortedActors[i];
            if (actor.ForceInactive || actor.IsRaceFinished)
                continue;
            _activeActors.Add(actor);
            actor.RaceRanking = i + 1;
            if (ReferenceEquals(actor, _player))
            {
                PlayerRank = i + 1;
                PlayerActiveIndex = _activeActors.Count - 1;
            }
            else if (ReferenceEquals(actor, _rival))
            {
                RivalRank = i + 1;
                RivalActiveIndex = _activeActors.Count - 1;
            }
        }
    }

    public bool IsPlayerWinning() => PlayerRank == 1;

    public void Delete()
    {
        _activeActors.Clear();
        _sortedActors.Clear();
        _actors?.Clear();
        _actors = null;
        _player = null;
        _rival = null;
    }
}
