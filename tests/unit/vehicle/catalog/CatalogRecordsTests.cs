/*
 * Checks how the vehicle catalog indexes, validates, stores and replaces its records, and how
 * models, profiles and built cars choose parts and paints from it. The constructor gives each test
 * its own catalog with one car, which has a body with three wings, three paints and three decals.
 * Tests that need broken records or model rules add them before RaiseLoadedEvent, which processes
 * the catalog and reports what it rejects, and look at the results afterwards. ExpectError names a
 * fragment of each error that a test provokes on purpose.
 */
using System.Globalization;
using Database;
using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Common;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests the catalog with a car whose body has slots for wings and mirrors.</summary>
public sealed class CatalogRecordsTests : GameTest
{
    /// <summary>
    /// Part types, slots, paints (50 to 52), decals (60 to 62), the car and the parts (from 1000)
    /// use separate ID ranges, so an ID that ends up in the wrong place is visible in a failed
    /// assertion.
    /// </summary>
    private const int Body = 1;
    private const int Wing = 2;
    private const int Mirror = 3;
    private const int Car = 100;
    private const int WingSlot = 11;
    private const int MirrorSlot = 12;
    private const int RemovedSlot = 13;

    private readonly Catalog _catalog = DataAsset.Create<Catalog>();
    private readonly Description _car = new(Car, Car, Car);
    private readonly PartDescription _body;

    public CatalogRecordsTests()
    {
        _catalog.AddPartType(
            new PartType
            {
                _uniqueID = Body,
                _name = "Body",
                _partParenting = new() { _parentingRules = [new()] },
                _eligibleSubParts = new()
                {
                    _slots =
                    [
                        new()
                        {
                            // Only this slot has the status FullDescription. The mirror slot keeps
                            // the default status, and a part assigned to it is reported as an
                            // error.
                            _uniqueID = WingSlot,
                            _linkedTypeUID = Wing,
                            _slotStatus = SubPartSlotStatus.FullDescription,
                        },
                        new() { _uniqueID = MirrorSlot, _linkedTypeUID = Mirror },
                    ],
                },
            }
        );
        _catalog.AddPartType(new PartType { _uniqueID = Wing, _name = "Wing" });
        _catalog.AddPartType(new PartType { _uniqueID = Mirror, _name = "Mirror" });
        _car.GameplayDescription.Name = "Comet";
        _car.AddPartDescription(_body = new PartDescription(1000) { Name = "Tub", PartTypeUID = Body });
        // The wings are added out of order, so a test that expects 2000, 2001, 2002 proves that
        // the catalog sorts them and does not just keep the order of insertion.
        foreach (int level in new[] { 2, 0, 1 })
            _body.AddSubPartDescription(MakeWing(level));
        // Paints 50 to 52 and decals 60 to 62 have the levels 0 to 2. The ones of level 0 serve as
        // defaults when no rule or valid profile entry says otherwise.
        for (int level = 0; level < 3; level++)
        {
            _car.AddPaintDescription(new PaintDescription(50 + level, PaintTarget.BodyPrimary) { Level = level });
            _car.AddDecalDescription(new DecalDescription(60 + level) { Level = level });
        }
        _catalog.AddDescription(_car);
    }

    [Fact]
    public void ModelPictureTakesPrecedenceOverCarPicture()
    {
        var pictures = DataAsset.Create<VehicleDiapoDatabase>();
        // ID 7 occurs in both lists and ID 8 only in the car list, while ID 9 is in neither and
        // must give an empty path instead of an exception.
        pictures._descriptions.AddRange([new() { _uniqueID = 7, _path = "car" }, new() { _uniqueID = 8, _path = "other" }]);
        pictures._modelDescriptions.Add(new() { _uniqueID = 7, _path = "model" });
        Assert.Equal(["model", "other", ""], new[] { 7, 8, 9 }.Select(pictures.GetSpritePath));
    }

    [Fact]
    public void SubPartsAreAssignedToTheirSlots()
    {
        // This part refers to slot 12, which lacks the status FullDescription, so loading must
        // report it with its full path of car, body and part name.
        _body.AddSubPartDescription(
            new PartDescription(2010)
            {
                Name = "Glass",
                PartTypeUID = Mirror,
                SubPartSlotUID = MirrorSlot,
            }
        );
        _catalog.RaiseLoadedEvent();
        ExpectError("slot (Body/12) that no longer exists ! Part : Comet/Tub/Glass.");

        // The dictionary of a slot is keyed by part ID and ordered, although the wings were added
        // as 2, 0, 1.
        Assert.Equal([2000, 2001, 2002], _body.FullSubPartsBySlot![WingSlot].Keys);
        PartDescription wing = _car.FindPartDescription(2002, includeSubParts: true)!;
        // A wing belongs to the body and not directly to the car, so the car finds it only if the
        // search includes sub-parts.
        Assert.True(wing.IsSubPart() && wing.GetRootPart() == _body && !_car.ContainsPartDescription(2002, includeSubParts: false));
        // Without rules, the default profile takes the body and, for its wing slot, the wing of
        // level 0. The slot profile is identified by the slot's ID 11, not by the part type's ID
        // 2.
        QuorVehicleTypedPartProfile part = AddModel().CreateDefaultProfile(randomPaint: false).TypedPartProfiles[0];
        Assert.Equal(Body, part.TypeUniqueID);
        Assert.Equal(1000, part.CurrentPartUniqueID);
        Assert.Equal(WingSlot, part.SlotSubPartProfiles[0].TypeUniqueID);
        Assert.Equal(2000, part.SlotSubPartProfiles[0].CurrentPartUniqueID);

        foreach (int id in new[] { 2000, 2001, 2002 })
            _body.RemoveSubPartDescription(id);
        // Once the last sub-part is gone, the dictionary itself is null and not merely empty, so
        // callers have to check for null.
        Assert.Null(_body.FullSubPartsBySlot);
    }

    /// <summary>A rule consists of a paint's ID and letters: i = can be fitted, p = comes with the model, d = possible on a new car.</summary>
    [Theory]
    [InlineData(null, "50 51 52", 50, "50")]
    [InlineData("52:ip 50:i 51:pd", "52 50", 52, "52")]
    [InlineData("52:i 51:id 50:ipd", "52 51 50", 51, "50")]
    [InlineData("51:pd 99:ipd", "", int.MaxValue, "")]
    public void ModelRulesSelectInstallablePaints(string? rules, string installable, int chosen, string purchased)
    {
        ModelDescription model = AddModel();
        // A model without an entry for the paint target accepts all paints of the car, in the
        // order of their levels. This differs from an entry whose rules allow nothing.
        if (rules is not null)
        {
            var paints = new ModelPaintTargetCustomRepartition(Car, PaintTarget.BodyPrimary);
            // Rules keep the order in which they are added, and the installable paints come out in
            // that order: "52:ip 50:i 51:pd" gives 52 before 50.
            foreach (string[] rule in rules.Split(' ').Select(static rule => rule.Split(':')))
                paints.InstallablePaintRules.Add(int.Parse(rule[0]), ReadRule(rule[1]));
            model.CustomRepartitionByPaintTarget.Add(PaintTarget.BodyPrimary, paints);
        }
        _catalog.RaiseLoadedEvent();
        // The list starts with a null entry to prove that the method clears it first. A remaining
        // null would make the next line throw.
        List<PaintDescription> found = [null!];
        model.RetrieveInstallablePaints(PaintTarget.BodyPrimary, found);
        // A paint needs the letter i and must exist on the car. In "51:pd 99:ipd", 51 is not
        // installable and 99 is unknown, so the list is empty.
        Assert.Equal(installable, string.Join(' ', found.Select(static paint => paint.UniqueID)));
        // The first installable paint with d wins: "52:i 51:id 50:ipd" gives 51. If none has d, as
        // in "52:ip 50:i 51:pd", the result is 52. With no installable paint at all it is
        // int.MaxValue.
        Assert.Equal(chosen, model.CreateDefaultProfile(randomPaint: false).PaintBodyPrimaryUniqueID);
        // The letter p counts only together with i. In "52:ip 50:i 51:pd", 51 has p but is not
        // installable, so only 52 is purchased. Without rules, the default paint 50 is the one
        // purchased.
        Assert.Equal(purchased, string.Join(' ', model.GetAllPaintsPurchasedInBundle().Select(static paint => paint.UniqueID)));
    }

    [Fact]
    public void ModelRulesSelectInstallableSubParts()
    {
        ModelDescription model = AddModel();
        var parts = new ModelPartTypeCustomRepartition(Car, Body);
        // The body itself has no d, yet it still ends up in the default profile as the only body
        // that the rules allow.
        var body = new ModelPartCustomRepartition { InstallableRule = ReadRule("ip"), InstallableSubPartRepartitions = [] };
        // The wings are entered as 2002, 2001, against their levels, so the result shows that the
        // order of the rules counts. Wing 2000 has no rule and is therefore not installable.
        body.InstallableSubPartRepartitions.Add(2002, new() { InstallableRule = ReadRule("i") });
        body.InstallableSubPartRepartitions.Add(2001, new() { InstallableRule = ReadRule("ipd") });
        parts.InstallablePartRepartitions.Add(_body.UniqueID, body);
        model.CustomRepartitionByPartType.Add(Body, parts);
        _catalog.RaiseLoadedEvent();
        List<PartDescription> wings = [];
        model.RetrieveInstallableSubParts(_body, WingSlot, wings);
        Assert.Equal([2002, 2001], wings.Select(static wing => wing.UniqueID));
        // Only 2001 has d, so the result is certain even though the paint is chosen at random.
        Assert.Equal(2001, model.CreateDefaultProfile(randomPaint: true).TypedPartProfiles[0].SlotSubPartProfiles[0].CurrentPartUniqueID);
        // Wing 2002 can be fitted but lacks p, so the bundle contains just the body and wing 2001.
        Assert.Equal([1000, 2001], model.GetAllPartsPurchasedInBundle().Select(static part => part.UniqueID));

        // If the rules allow no part for a slot, the slot gets the part of level 0.
        body.InstallableSubPartRepartitions.Clear();
        _catalog.RaiseLoadedEvent();
        Assert.Equal(0, model.GetInstallableSubPartsCount(_body, WingSlot));
        Assert.Equal(2000, model.GetRandomDefaultSubPart(_body, WingSlot)!.UniqueID);
        Assert.Equal(2000, model.CreateDefaultProfile(randomPaint: true).TypedPartProfiles[0].SlotSubPartProfiles[0].CurrentPartUniqueID);
    }

    [Fact]
    public void InvalidProfilePartsAreReplacedWhenCarIsBuilt()
    {
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(_catalog);
        // A second body with its own wings 2100 (level 0) and 2101 (level 1). Its higher level and
        // its 30 crafting points make it distinguishable from the body "Tub" in the checks below.
        var shell = new PartDescription(1001)
        {
            Name = "Shell",
            PartTypeUID = Body,
            Level = 1,
            IntrinsicCraftingPoints = 30,
        };
        foreach (int id in new[] { 2100, 2101 })
        {
            shell.AddSubPartDescription(
                new PartDescription(id)
                {
                    PartTypeUID = Wing,
                    SubPartSlotUID = WingSlot,
                    Level = id - 2100,
                }
            );
        }
        _car.AddPartDescription(shell);
        ModelDescription model = AddModel();
        _catalog.RaiseLoadedEvent();
        var profile = new QuorVehicleProfile
        {
            ModelDescUniqueID = model.UniqueID,
            PaintBodyPrimaryUniqueID = 51,
            DecalBodyCompleteUniqueID = 99,
        };
        // Three kinds of entries: an unknown part type, a known type with an unknown part, and a
        // valid part for a type that an earlier entry already occupies.
        ReadOnlySpan<(int Type, int Part)> fittedParts = [(99, 5), (Body, 777), (Body, 1001)];
        foreach ((int type, int part) in fittedParts)
            profile.TypedPartProfiles.Add(new QuorVehicleTypedPartProfile(type) { CurrentPartUniqueID = part });
        profile.ModuleProfiles.Add(new QuorCraftingModuleProfile(55, 3));
        Actor actor = new SceneObject("Car").AddComponent<Actor>();
        actor.Initialize("Ada", profile);
        string[] errors = ["part 5 was", "part 777 was", "Body is already", "module type 55", "decal 99 was"];
        foreach (string error in errors)
            ExpectError(error);
        // The entry with the unknown type is removed and 777 becomes the default body 1000. The
        // second body entry stays in the profile unchanged, although the car is built with the
        // first one.
        Assert.Equal([1000, 1001], profile.TypedPartProfiles.ConvertAll(static part => part.CurrentPartUniqueID));
        Assert.Equal(0, profile.ModuleProfiles.Count);
        Assert.Equal(51, profile.PaintBodyPrimaryUniqueID);
        Assert.Equal(60, profile.DecalBodyCompleteUniqueID);

        // This wing only fits the body "Shell", so the car gets this body, too.
        QuorVehicleTypedPartProfile body = profile.TypedPartProfiles[0];
        // Describe lists the current and the best bought part, first for the body and then for its
        // wing slot.
        Assert.Equal("1000 1000 2000 2000", Describe());
        actor.SwitchParts([_car.FindPartDescription(2101, includeSubParts: true)!], applyToProfile: false);
        ActorPart fitted = actor.PartsByType[_catalog.FindPartType(Body)];
        Assert.Equal(1001, fitted.Description!.UniqueID);
        Assert.Equal(2101, WingOf(fitted));
        // With applyToProfile false, the switch changes only the car that is shown, as for a
        // preview. The profile must still name the old parts.
        Assert.Equal("1000 1000 2000 2000", Describe());
        Assert.Equal(30, CraftingHelper.ComputeTotalCPCount(actor));
        // Goes back to what the profile says. The same ActorPart object is updated in place, so
        // "fitted" shows the restored body and wing without a new lookup.
        actor.RestoreProfilePart(fitted.PartType!);
        Assert.Equal((1000, 2000), (fitted.Description.UniqueID, WingOf(fitted)));
        actor.SwitchParts([shell], applyToProfile: true);
        // The new body brings its own wing of level 0, because wing 2000 does not belong to it.
        // The best bought wing remains 2000, as 2100 has no higher level.
        Assert.Equal("1001 1001 2100 2000", Describe());
        actor.SwitchParts([_body], applyToProfile: true);
        // Returning to the first body changes the current parts, but the best bought body remains
        // 1001, which has the higher level.
        Assert.Equal("1000 1001 2000 2000", Describe());

        static int WingOf(ActorPart part) => part.SubPartsBySlot[WingSlot].Description!.UniqueID;
        string Describe() =>
            string.Join(
                ' ',
                ((QuorVehicleTypedPartProfile[])[body, body.SlotSubPartProfiles[0]]).Select(static part =>
                    $"{part.CurrentPartUniqueID} {part.BestBoughtPartUniqueID}"
                )
            );
    }

    [Fact]
    public void ModelHasPurchaseContextAndPerformanceIndex()
    {
        ModelDescription model = AddModel();
        var car = new QuorVehicleProfile { UniqueID = 3 };
        var bundle = new BundleDescription { _uniqueID = "sale" };
        QuorPurchaseContextBundle purchase = model.GeneratePurchaseContext(car, ownerProfile: null, bundle);
        Assert.Equal("sale", purchase.GenerateContext());
        // The child context joins the profile's ID 3 and the car's ID 100, not the model's ID 101.
        Assert.Equal("3_100", Assert.Single(purchase.ChildrenContexts).GenerateContext());
        // Without a bundle a context is still returned, but its Purchasable is null and an error
        // is logged.
        Assert.Null(model.GeneratePurchaseContext(car, ownerProfile: null).Purchasable);
        ExpectError("Could not find associated purchasable bundle");

        var settings = DataAsset.Create<VehicleStatisticsSettings>();
        Assert.Equal(1221f, settings.ComputeOverallIP(350f, 2.5f, 30f, 1.2f, 4f));
        // A model without statistics has an index of 0, and the score for a slow acceleration may
        // be negative.
        Assert.Equal((0f, -200f), (model.ComputeBaseIP(), settings.GetIpAccelerationScore(12f)));
    }

    [Fact]
    public void StatisticsAreScaledAndFormattedForGauges()
    {
        var settings = DataAsset.Create<VehicleStatisticsSettings>();
        // The values are turned into gauge positions between 0 and 1. The exact comparisons work
        // because the expected fractions can be represented exactly as floats.
        settings.GetGaugeValues(
            500f,
            1f,
            32.5f,
            0.5f,
            5000f,
            out float speed,
            out float acceleration,
            out float brake,
            out float agility,
            out float fiability
        );
        Assert.Equal(1f, speed);
        Assert.Equal(0f, acceleration);
        Assert.Equal(0.5f, brake);
        Assert.Equal(0.25f, agility);
        Assert.Equal(1f, fiability);
        // The slider's centre is at 0.5, and its sides have different scales: 0.25 below the
        // centre moves it halfway to the left, but it takes 1.25 above the centre to move it
        // halfway to the right. Values far outside, such as -4, stop at the end.
        Assert.Equal(-1f, settings.GetOversteeringSliderPosition(-4f));
        Assert.Equal(-0.5f, settings.GetOversteeringSliderPosition(0.25f));
        Assert.Equal(0f, settings.GetOversteeringSliderPosition(0.5f));
        Assert.Equal(0.5f, settings.GetOversteeringSliderPosition(1.75f));
        Assert.Equal(0.00125f, settings.GetAccelerationGaugeDeviation(out float least), 1e-6f);
        Assert.Equal(0.01f, least);
        CultureInfo before = CultureInfo.CurrentCulture;
        try
        {
            // German writes a decimal comma. The texts must use a point regardless, since a comma
            // inside the size tag would change its meaning.
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            Assert.Equal("1.25", settings.GetStringAgilityValue(1.2512f, 30f));
            Assert.Equal("<size=22.5> km/h", VehicleStatisticsSettings.GetUnitWithSize(" km/h", 22.5f));
        }
        finally
        {
            // The culture outlives this method on the current thread, so it is restored even if an
            // assertion fails.
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void DamagedCatalogRecordDoesNotAffectOthers()
    {
        // This type has two defects, parenting without any rule and a slot for the unknown type
        // 77, and both must be reported.
        _catalog.AddPartType(
            new PartType
            {
                _uniqueID = 4,
                _name = "Lost",
                _partParenting = new(),
                _eligibleSubParts = new() { _slots = [new() { _linkedTypeUID = 77 }] },
            }
        );
        _car.AddPartDescription(new PartDescription(1001) { PartTypeUID = 88 });
        _car.AddPaintDescription(new PaintDescription());
        // Added straight to the list, next to the decal 61 that the constructor created, so that
        // loading has to find the duplicate ID.
        _car._decalDescriptions.Add(new DecalDescription(61));
        // This wing uses the ID of the body that contains it. A search for 1000 must still return
        // the body.
        _body.AddSubPartDescription(new PartDescription(1000) { PartTypeUID = Wing, SubPartSlotUID = WingSlot });
        _catalog.AddDescription(new Description(101, 101, 101) { GameplayDescription = new() { SubClass = SubClass.Classics1 } });
        _catalog.AddDescription(new Description(102));
        _catalog.AddRepairDescription(new RepairDescription(1, SubClass.A1));
        // Both repair records are for A1. The later one replaces the earlier one, so the record
        // with ID 2 remains.
        _catalog.AddRepairDescription(new RepairDescription(2, SubClass.A1));
        _catalog.RaiseLoadedEvent();
        string[] errors =
        [
            "Lost has no locations",
            "unknown type 77",
            "unknown type 88",
            "has no settings",
            "61 has an ID that is already in use",
            "(101)",
            "(102)",
        ];
        foreach (string error in errors)
            ExpectError(error);
        // The cars 101 and 102 are dropped entirely, while car 100 stays and loses only its broken
        // records.
        Assert.Equal([Car], _catalog.Descriptions.Select(static car => car.UniqueID));
        Assert.Same(_body, _car.FindPartDescription(1000, includeSubParts: true));
        Assert.Equal(3, _car.PaintDescriptionsByTarget[PaintTarget.BodyPrimary].Count);
        Assert.Equal(2, Assert.Single(_catalog.SubClassRepair).UniqueID);
    }

    [Fact]
    public void CatalogStoredInADatabaseIsLoadedUnchanged()
    {
        ModelDescription model = AddModel();
        // Decal 61 is the only one allowed and has d. After reading, the default profile must give
        // 61, whereas a lost rule would give the level 0 decal 60.
        model.CustomRepartitionByDecalTarget.Add(
            DecalTarget.BodyComplete,
            new(Car, DecalTarget.BodyComplete) { _installableDecalRules = new() { [61] = ReadRule("id") } }
        );
        ((PaintPrimarySettings)_car.PaintDescriptions[1].PaintSettings).Mode = PaintMode.Carbon;
        // The changes from here on put values other than the defaults into nested records, so that
        // a field missing from the stored data makes the comparison fail.
        _car.PhysicsDescription!.Content = [1, 2, 3];
        _car.PhysicsDescription.LevelingDataRange.EndMass = 700f;
        _catalog.TemplatePaintsDescription = new TemplatePaintsDescription(9)
        {
            TemplatePaintSettings = { [5] = new PaintRimSecondarySettings() },
        };
        _catalog.RaiseLoadedEvent();
        _catalog.IsCatalogLoaded = true;
        byte[] stored = Database.Database.Serialize(new Database.Database { Catalogs = [_catalog] })!;

        Catalog read = DataAsset.Create<Catalog>();
        // Deserialization fills the given catalog, and the event afterwards prepares its records
        // for lookups.
        Database.Database._Deserialize(stored, [read])!.RaisePostLoadEvent();
        Description car = read.FindDescription(Car)!;
        Assert.True(_car.Equals(car));
        Assert.Equal(3, car.PhysicsDescription!.Content.Length);
        Assert.Equal(700f, car.PhysicsDescription.LevelingDataRange.EndMass);
        Assert.True(_catalog.TemplatePaintsDescription.Equals(read.TemplatePaintsDescription));
        Assert.True(_catalog.FindPartType(Body).Equals(read.FindPartType(Body)));
        Assert.Equal(61, read.FindModelDescription(model.UniqueID)!.CreateDefaultProfile(randomPaint: false).DecalBodyCompleteUniqueID);

        // Changing a wing deep inside the original must make the cars unequal. This proves that
        // Equals also compares sub-parts and that the loaded car shares no wing with the original.
        _body.FindSubPartDescription(2001)!.IconName = "other";
        Assert.False(_car.Equals(car));
        read.Clear();
        // Clear removes the cars and the loaded flag but keeps the template paints.
        Assert.True(read is { Descriptions.Length: 0, IsCatalogLoaded: false, TemplatePaintsDescription: not null });
    }

    [Fact]
    public void DownloadedFilesReplaceCatalogRecords()
    {
        var binders = new Dictionary<IFileCategory, ICatalogBuilderFileBinder>();
        new CatalogBuilder().PopulateHandledFileBinders(_catalog, binders);
        // The order matters in this comparison. A dictionary without removals lists its keys in
        // the order of insertion, so this checks the order in which the builder registers the
        // categories.
        Assert.Equal(
            [
                IFileCategory.CarPartType,
                IFileCategory.CarCraftingModuleType,
                IFileCategory.CarRepairDesc,
                IFileCategory.CarDesc,
                IFileCategory.TemplatePaintsDesc,
            ],
            binders.Keys
        );
        var newer = new Description(Car, Car, Car) { AudioBundlePath = "louder" };
        newer.PhysicsDescription!.LevelingDataRange.StartMass = 5f;
        // Prepares the record for writing, so it must follow the last change and precede
        // Serialize.
        newer.OnPreSerialize(_catalog);
        Load(IFileCategory.CarDesc, newer);
        Load(IFileCategory.TemplatePaintsDesc, new TemplatePaintsDescription(9));
        // The loaded record has the same ID as the existing car, so it replaces it instead of
        // becoming a second one.
        Description car = Assert.Single(_catalog.Descriptions);
        Assert.Equal("louder", car.AudioBundlePath);
        Assert.Equal(5f, car.PhysicsDescription!.LevelingDataRange.StartMass);
        // The template paints are a single record: the file has ID 1 and the record ID 9, yet it
        // is removed. The car's file uses the car's own ID.
        binders[IFileCategory.TemplatePaintsDesc].DeleteFilesIncremental([new MetaFile(1, "paints", IFileCategory.TemplatePaintsDesc)]);
        binders[IFileCategory.CarDesc].DeleteFilesIncremental([new MetaFile(Car, "car", IFileCategory.CarDesc)]);
        Assert.True(_catalog is { TemplatePaintsDescription: null, Descriptions.Length: 0 });

        void Load(IFileCategory category, object record) =>
            binders[category]
                .LoadFile(
                    new IFile
                    {
                        Name = "new",
                        Category = category,
                        BytesContent = DtdTools.Serialize(record),
                    }
                );
    }

    /// <summary>
    /// In older files, the part type itself stores how players choose its parts in the garage, and how the parts change a car's handling. Loading the
    /// catalog moves these values to separate records.
    /// </summary>
    [Theory]
    [InlineData("", "", false)]
    [InlineData("PARTS_WING", "", true)]
    [InlineData("", "H_Wing", true)]
    public void OldPartTypesAreMigratedOnLoad(string key, string hotspot, bool hasInteractions)
    {
        var old = new PartType
        {
            _localizedNameKey = key,
            _partsProgression = PartTypePartsProgression.Open,
            _uiSettings = new() { HotspotName = hotspot },
            _orderedClassInfluences = [new() { _influencesByCharacteristicMap = new() { [DynamicCharacteristic.Brake] = new() } }],
        };
        // Either a name key or a hotspot is enough for the progression to be carried over. If both
        // are empty, the stored value Open is dropped.
        old._CatalogLoaded(_catalog);
        Assert.Equal(hasInteractions, old.PartsProgression == PartTypePartsProgression.Open);
        // The influences are moved in all three cases. The first entry of the old list belongs to
        // class A.
        Assert.True(old.HasDynamicInfluences(Class.A));
        // The old fields are emptied after the move, so the values exist in just one place.
        Assert.True(old._uiSettings is null && old._orderedClassInfluences is null);
    }

    private static PartDescription MakeWing(int level) =>
        new(2000 + level)
        {
            Level = level,
            PartTypeUID = Wing,
            SubPartSlotUID = WingSlot,
        };

    /// <summary>
    /// A letter that is missing means false, so "pd" describes a paint that is purchased and a
    /// possible default but cannot be fitted.
    /// </summary>
    private static ModelInstallableRule ReadRule(string flags) =>
        new()
        {
            Installable = flags.Contains('i'),
            Purchased = flags.Contains('p'),
            PotentialDefault = flags.Contains('d'),
        };

    /// <summary>
    /// Adds the model directly to the car's list. The ID is fixed at 101, so a test should call
    /// this only once.
    /// </summary>
    private ModelDescription AddModel()
    {
        var model = new ModelDescription(Car + 1) { VehicleDescription = _car };
        _car._modelDescriptions.Add(model);
        return model;
    }
}
