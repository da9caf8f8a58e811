namespace Zorvik.Race;

/// <summary>Finds and loads the race after the current one.</summary>
public interface INextRace : IDeletable
{
    void Init(IRaceMode raceMode);
    bool LoadNextRace();
    bool IsNextRacePlayable();
    Catalogs.IRace? FindNextPlayableRace();
}

/// <summary>Passes all calls to <see cref="NextRace_kivo"/>.</summary>
public sealed class NextRace : INextRace
{
    private INextRace _internal = null!;

    public NextRace() => InstantiateInternal();

    public void InstantiateInternal() => _internal = new NextRace_kivo();

    public void Init(IRaceMode raceMode) => _internal.Init(raceMode);

    public void Delete() => _internal.Delete();

    public Catalogs.IRace? FindNextPlayableRace() => _internal.FindNextPlayableRace();

    public bool IsNextRacePlayable() => _internal.IsNextRacePlayable();

    public bool LoadNextRace() => _internal.LoadNextRace();
}

/// <summary>Never finds a next race, because the game's races are independent of each other.</summary>
public sealed class NextRace_kivo : INextRace
{
    public void Init(IRaceMode raceMode) { }

    public void Delete() { }

    public Catalogs.IRace? FindNextPlayableRace() => null;

    public bool IsNextRacePlayable() => false;

    public bool LoadNextRace() => false;
}
