/*
 * Checks how car profiles are made from a catalog, compared, and found again in a stored database.
 * The constructor builds a catalog with two cars and registers it with a DatabaseManager, because
 * the static helpers and generators take no catalog as an argument. The cars include a part of an
 * unknown type, so making profiles logs errors, which a test must either expect or clear before it
 * ends.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Common;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleCatalogTests : GameTest
{
    private const int Engine = 1;
    private const int Spoiler = 2;
    private const int Comet = 10;
    private const int Meteor = 20;

    private readonly Catalog _catalog = DataAsset.Create<Catalog>();

    /// <summary>Adds two cars with one model each. A model's ID is the car's ID plus 1. A part's ID is 100 times its type plus its level.</summary>
    public VehicleCatalogTests()
    {
        _catalog.AddPartType(new PartType { _uniqueID = Engine });
        _catalog.AddPartType(
            new PartType
            {
                _uniqueID = Spoiler,
                _partParenting = new() { _parentingRules = [new()] },
                _playerInteractions = new() { PartsProgression = PartTypePartsProgression.Open },
            }
        );
        Add(Comet, SubClass.A2, isPremium: false);
        Add(Meteor, SubClass.B1, isPremium: true);
        _catalog.RaiseLoadedEvent();
        // This comes after both cars were added and the loaded event was raised, so that the
        // database receives a finished catalog.
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs.Add(_catalog);

        // Both cars get engines 100 to 103 and spoilers 200 and 201. Part 9900 has type 99, for
        // which no part type was added.
        void Add(int id, SubClass subClass, bool isPremium) =>
            _catalog.AddDescription(
                new Description
                {
                    _uniqueID = id,
                    _gameplayDescription = new() { SubClass = subClass },
                    _modelDescriptions = [new() { _uniqueID = id + 1, _isPremium = isPremium }],
                    _partDescriptions =
                    [
                        .. Enumerable.Range(0, 4).Select(level => MakePart(level, Engine)),
                        MakePart(0, Spoiler),
                        MakePart(1, Spoiler),
                        MakePart(0, 99),
                    ],
                    _paintDescriptions = [MakePaint(0, int.MaxValue), MakePaint(1, int.MaxValue), MakePaint(2, 5)],
                }
            );

        PartDescription MakePart(int level, int type) =>
            new()
            {
                _uniqueID = 100 * type + level,
                _partTypeUID = type,
                _level = level,
            };
        PaintDescription MakePaint(int level, int template) =>
            new(level, PaintTarget.BodyPrimary) { Level = level, LinkedTemplatePaint = template };
    }

    [Fact]
    public void PartOfUnknownTypeIsSkipped()
    {
        QuorVehicleProfile car = _catalog.FindModelDescription(Comet + 1)!.CreateDefaultProfile(randomPaint: false);
        Assert.Equal([Engine, Spoiler], car.TypedPartProfiles.ConvertAll(static part => part.TypeUniqueID));
        Assert.Equal(Comet, car.DescUniqueID);
        Assert.Equal(0, car.PaintBodyPrimaryUniqueID);
        Assert.False(car.IsDirty());
        // The default car has the weakest engine, 100, so the next one is 101.
        Assert.Equal(101, VehicleHelpers.GetNextPartDescription(Engine, car)!.UniqueID);
        ExpectError("unknown type 99");
        ExpectError("unknown type 99");
    }

    /// <summary>A power of 0 chooses the weakest engine, and a power of 1 the strongest.</summary>
    [Theory]
    [InlineData(0f, 100)]
    [InlineData(0.5f, 102)]
    [InlineData(1.7f, 103)]
    public void RequestedPowerSelectsTheEngineOfAGeneratedCar(float power, int engine)
    {
        // Of the four engines, 0.5 picks the third, 102. A power above 1 counts as 1, so 1.7 picks
        // 103.
        ModelDescription model = _catalog.FindModelDescription(Comet + 1)!;
        Assert.Equal(engine, VehicleUtils.CreateProfileAtOverallPower(model, power).TypedPartProfiles[0].CurrentPartUniqueID);
        // Equal limits leave no room for chance in the power. Both cars have engines with the same
        // IDs, so it doesn't matter which car is drawn.
        var settings = new VehicleProfileGeneratorSettings { DefaultVehicleMinPower = power, DefaultVehicleMaxPower = power };
        Assert.Equal(engine, settings.GenerateRandomProfile()!.TypedPartProfiles[0].CurrentPartUniqueID);
        // The errors about type 99 are dropped here, because PartOfUnknownTypeIsSkipped already
        // checks them.
        ClearErrors();
    }

    /// <summary>Only the second car is premium.</summary>
    [Theory]
    [InlineData(DescriptionChoiceType.All, 0, false, Comet)]
    [InlineData(DescriptionChoiceType.SpecificModel, Meteor + 1, false, Meteor)]
    [InlineData(DescriptionChoiceType.SpecificDescription, Meteor, false, Comet)]
    [InlineData(DescriptionChoiceType.SpecificDescription, Meteor, true, Meteor)]
    [InlineData(DescriptionChoiceType.SpecificModel, 5, false, Comet)]
    public void VehicleGeneratorFallsBackToAvailableCar(DescriptionChoiceType choice, int vehicle, bool includePremium, int car)
    {
        // SpecificVehicle is a model's ID or a car's ID, depending on the choice. A model that is
        // named directly is used even if it is premium, but a car named by its own ID is replaced
        // by Comet unless premium cars are included. The unknown model 5 also leads to Comet.
        var settings = new VehicleProfileGeneratorSettings
        {
            VehicleDescriptionChoice = choice,
            SpecificVehicle = vehicle,
            IncludePremium = includePremium,
        };
        Assert.Equal(car, settings.GenerateRandomProfile()!.DescUniqueID);
        ClearErrors();
    }

    [Fact]
    public void RivalCarHasSamePartLevelsAsPlayer()
    {
        QuorVehicleProfile player = _catalog.FindModelDescription(Comet + 1)!.CreateDefaultProfile(randomPaint: false);
        // Engine 102 has level 2 and spoiler 201 has level 1, so a rival with default parts would
        // fail the test.
        player.TypedPartProfiles[0].CurrentPartUniqueID = 102;
        player.TypedPartProfiles[1].CurrentPartUniqueID = 201;
        foreach (bool useSameCar in new[] { true, false })
        {
            // Without useSameCar the rival still gets Comet, the one car here that isn't premium,
            // so the same part IDs can be expected in both rounds.
            QuorVehicleProfile rival = DuelModeTools.GenerateOpponentVehicleProfile(player, useSameCar);
            Assert.Equal(Comet, rival.DescUniqueID);
            Assert.Equal(102, rival.TypedPartProfiles[0].CurrentPartUniqueID);
            Assert.Equal(201, rival.TypedPartProfiles[1].CurrentPartUniqueID);
        }
        ClearErrors();
    }

    [Fact]
    public void SameSeedGeneratesSameCar()
    {
        // The integer division i / 4 gives seed 0 to the first four cars and seed 1 to the last
        // four. Paint and spoiler must agree within each group. The groups are not compared with
        // each other, since two seeds may lead to the same car.
        var race = new Kivo.Catalogs.KivoRace(1);
        var owner = new Kivo.Player.KivoPlayerProfile();
        QuorVehicleProfile[] cars =
        [
            .. Enumerable
                .Range(0, 8)
                .Select(i =>
                    DuelModeTools.GeneratePlayerVehicleProfile(owner, race, Meteor + 1, i / 4, canUsePlayerCars: true, targetIP: 0)
                ),
        ];
        Assert.Single(
            cars.Take(4).Select(static car => (car.PaintBodyPrimaryUniqueID, car.TypedPartProfiles[1].CurrentPartUniqueID)).Distinct()
        );
        Assert.Single(
            cars.Skip(4).Select(static car => (car.PaintBodyPrimaryUniqueID, car.TypedPartProfiles[1].CurrentPartUniqueID)).Distinct()
        );
        // Once the owner has a car of this model and no seed is given, that very object is
        // returned and not a copy, so changes to it would reach the owner's car.
        owner.Vehicles.Add(new QuorVehicleProfile { ModelDescUniqueID = Meteor + 1 });
        Assert.Same(
            owner.Vehicles[0],
            DuelModeTools.GeneratePlayerVehicleProfile(owner, race, Meteor + 1, seed: null, canUsePlayerCars: true, targetIP: 0)
        );
        ClearErrors();
    }

    [Fact]
    public void ProfileDatabaseFindsRivalsByPerformanceAndClass()
    {
        var made = new VehicleProfileDatabase();
        // The profiles are added out of order, and each is named after its IP, so that the
        // searches below can be checked by name alone.
        foreach ((int car, float ip) in new[] { (Meteor, 131f), (Comet, 120f), (Comet, 100f), (Meteor, 125f), (Comet, 130f) })
        {
            made.AddProfile(
                new QuorVehicleProfile
                {
                    DescUniqueID = car,
                    ModelDescUniqueID = car + 1,
                    Name = $"{ip}",
                },
                ip,
                VehicleHelpers.GetVehicleClass(car),
                VehicleHelpers.GetVehicleSubClass(car)
            );
        }
        made.Sort();
        var container = DataAsset.Create<VehicleProfileDatabaseContainer>();
        // The container gets the serialized form, so the searches run on what Load has read back
        // and not on the object built above.
        container._rawData = DtdTools.Serialize(made);
        container.Load();
        Assert.Equal(made, container.Database);

        // Both limits belong to the range, and the strongest car comes first.
        Assert.Equal(["130", "125", "120"], Find(3, new(120f, 130f)));
        // Only Comet is in class A, and two of its profiles fit. To reach four, each is returned
        // twice, with the copies side by side.
        Assert.Equal(["130", "130", "120", "120"], Find(4, new(120f, 130f, new VehicleClassList { Bytes = [Class.A] })));
        // 131 and 125 are found although the range is -1 to 0, so these limits exclude nothing,
        // and neither do the empty class lists. Only the list of cars narrows the search.
        Assert.Equal(["131", "125"], Find(2, new(-1f, 0f, new VehicleClassList(), new VehicleSubClassList(), [Meteor])));
        // Asking for no cars succeeds with an empty list, whereas a range without any profile
        // makes the search fail, which Find turns into null.
        Assert.Equal([], Find(0, new(120f, 130f)));
        Assert.Null(Find(1, new(10f, 20f)));
        // 100 and 120 are both 10 away from 110. The lower one wins the tie.
        Assert.Equal("100", container.Database.TryFindNearestProfile(110, Comet + 1)!.Name);
        ClearErrors();

        container.Unload();
        // Cutting off the end makes the data unreadable. Load must then log an error and leave an
        // empty database instead of throwing or keeping the old profiles.
        container._rawData = container._rawData[..^9];
        container.Load();
        Assert.Equal(0, container.Database.ProfileCount);
        ExpectError("can't be read");

        List<string>? Find(int count, VehicleProfileDatabase.Filter filter)
        {
            List<QuorVehicleProfile> cars = [];
            return container.Database.TryFindProfiles(ref cars, count, filter) ? cars.ConvertAll(static car => car.Name) : null;
        }
    }
}
