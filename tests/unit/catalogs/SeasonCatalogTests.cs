using Zorvik.Kivo.Catalogs;

namespace Zorvik.Tests.Catalogs;

public sealed class SeasonCatalogTests : GameTest
{
    private const int Year = 2020;

    private readonly KivoDataCatalog _catalog = DataAsset.Create<KivoDataCatalog>();
    private readonly KivoSeasonData _season = new(5) { _year = Year };

    /// <summary>Adds the teams 10 to 19 with two drivers each. Team 10 has the cars 100 to 102 and the drivers 1000 and 1001.</summary>
    public SeasonCatalogTests()
    {
        _catalog.AddSeason(_season);
        for (int i = 0; i < 10; i++)
        {
            int team = 10 + i;
            _season._teamsOrder.Insert(0, team);
            _season._teams.Add(
                team,
                new KivoTeam(team)
                {
                    _startGridTier =
                        i < 3 ? 0
                        : i < 7 ? 1
                        : 2,
                    _firstCarModelDescriptionUID = team * 10,
                    _secondCarModelDescriptionUID = team * 10 + 1,
                    _purchasableCarModelDescriptionUID = team * 10 + 2,
                }
            );
            for (int driver = team * 100; driver < team * 100 + 2; driver++)
            {
                _season._pilots.Add(
                    driver,
                    new KivoPilot(driver)
                    {
                        _teamUID = team,
                        _useSecondTeamCar = driver % 2 == 1,
                        _helmetUID = driver + 5000,
                    }
                );
            }
        }
    }

    [Fact]
    public void RandomRivalsAreTheSameForEqualSeeds()
    {
        SharedRandom.Seed(1);
        SharedRandom.State state = SharedRandom.Current;
        int[] rivals = _catalog.GetRandomPilotsUIDsFromDate(15, Year, [100], 77, null)!;
        Assert.Equal(state, SharedRandom.Current);
        Assert.Equal(rivals, _catalog.GetRandomPilotsUIDsFromDate(15, Year, [100], 77, null));
        Assert.NotEqual(rivals, _catalog.GetRandomPilotsUIDsFromDate(15, Year, [100], 78, null));

        // 5 from the front, 4 from the middle, 6 from the back, without duplicates.
        Assert.Equal([0, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 2, 2], rivals.Select(TierOf));
        Assert.Equal(15, rivals.Distinct().Count());
        Assert.Equal([0, 0, 0, 0, 0], _catalog.GetRandomPilotsUIDsFromDate(5, Year, [], 77, null)!.Select(TierOf));
    }

    [Fact]
    public void MissingDriversLeaveGapsInTheMiddleOfTheGrid()
    {
        int[] rivals = _catalog.GetRandomPilotsUIDsFromDate(20, Year, [100], 3, [1200, 1201])!;
        Assert.Equal((20, 3), (rivals.Length, rivals.Count(static driver => driver == -1)));
        Assert.Equal([-1, -1, -1], rivals[11..14]);
        Assert.DoesNotContain(1200, rivals);

        SharedRandom.Seed(1);
        SharedRandom.State state = SharedRandom.Current;
        Assert.Empty(_catalog.GetRandomPilotsUIDsFromDate(0, 1900, [], 3, null)!);
        Assert.Null(_catalog.GetRandomPilotsUIDsFromDate(21, Year, [], 3, null));
        Assert.Null(_catalog.GetRandomPilotsUIDsFromDate(1, 1900, [], 3, null));
        Assert.Equal(state, SharedRandom.Current);
        ExpectError("Either your season data (2020) is empty or you don't have enough pilots.");
        ExpectError("Either your season data (1900) is empty or you don't have enough pilots.");
    }

    [Fact]
    public void TeamsAndDriversAreFoundByTheirCar()
    {
        Assert.Equal([10, 10, 10, null], new[] { 100, 101, 102, 9 }.Select(car => _catalog.GetTeamByModelDescUID(car, Year)?.UniqueID));
        Assert.Equal(
            [1000, 1001, null, null],
            new[] { 100, 101, 102, 9 }.Select(car => _catalog.GetPilotFromModelDescriptionUID(car, Year, silentErrors: true)?.UniqueID)
        );
        Assert.Null(_catalog.GetPilotFromModelDescriptionUID(102, Year, silentErrors: false));
        ExpectError("[Zorvik.Kivo.Catalogs.KivoDataCatalog] Model description with UID 102 is for the player.");
        ExpectError("No team found in data (2020) for model description UID 102.");
        Assert.True(_catalog.ContainsModelDesc(102));

        Assert.Equal(-1, _catalog.GetGenericCarModelDescriptionUID(Year));
        Assert.Equal(-1, _catalog.GetRandomCarModelDescriptionUID(1900));
        ExpectError("No generic team found in data (2020).");
        ExpectError("No model description UID found in data (1900).");
        Assert.False(_catalog.GetTeamByModelDescUID(100, 1900) is not null || _catalog.GetCurrentSeasonOfficialTeamsByTier(3).Count > 0);
        Assert.Equal([12, 11, 10], _catalog.GetCurrentSeasonOfficialTeamsByTier(0).Select(static team => team.UniqueID));
    }

    [Fact]
    public void HelmetsAreSortedByTheTeamsOfTheirDrivers()
    {
        _season._pilots.Add(1, new KivoPilot(1) { _helmetUID = 77, _teamUID = 999 });
        Assert.Equal([9, 7, -1, 10], new[] { 6000, 6200, 77, 4 }.Select(_season.GetTeamOrderForHelmetId));

        var other = new KivoSeasonData(6);
        other.CopySeasonData(_season);
        _catalog.AddSeason(other);
        Assert.True(
            !_season.Equals(other) && other.Pilots[1000].Equals(_season.Pilots[1000]) && other.Pilots[1000] != _season.Pilots[1000]
        );
        var owned = new Dictionary<int, List<KivoHelmet>>();
        Assert.Equal(10, _catalog.TryRegisterHelmetInDictionnary(new KivoHelmet(6200), owned));
        Assert.Equal(2, owned[7].Count);
        var red = new KivoHelmet(3) { SpritePath = "red" };
        Assert.True(red.Equals(red.Copy()) && !red.Equals(new KivoHelmet(3) { SpritePath = "blue" }));
        // A helmet without a picture is only equal to itself.
        Assert.False(new KivoHelmet(3).Equals(new KivoHelmet(3)));
    }

    [Fact]
    public void CopiedSeasonGetsNewIds()
    {
        var source = new KivoSeasonData(1)
        {
            _year = Year,
            _tires = new() { [1] = new(1), [2] = new(2) },
            _teams = new() { [3] = new(3) },
        };
        source._pilots.Add(4, new KivoPilot(4) { _teamUID = 3 });
        source._helmets.Add(5, new KivoHelmet(5));
        var copy = new KivoSeasonData([50, 51, 52, 53, 54, 55], source);
        Assert.Equal(50, copy.UniqueID);
        Assert.Equal(-1, copy.Year);
        Assert.Equal(10, copy.TeamsOrder.Count);
        Assert.Equal([51, 52, 53, 54, 55], [.. copy.Tires.Keys, .. copy.Teams.Keys, .. copy.Pilots.Keys, .. copy.Helmets.Keys]);
        Assert.Equal((54, 3), (copy.Pilots[54].UniqueID, copy.Pilots[54].TeamUID));
    }

    private int TierOf(int driver) => _season.Teams[driver / 100].StartGridTier;
}
