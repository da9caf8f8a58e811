/*
 * Checks the rules that decide whether catalog content is available, together with the small
 * calculations around them: postfix formulas, championship order and crafting influence.
 * Conditions are built by setting their underscore fields, evaluated, and often evaluated again
 * with the inversion flipped. Conditions about the player read the profile from the context of a
 * GameManager in the scene, so such a test has to add the manager and assign a profile before it
 * evaluates. Where an evaluation logs an error, ExpectError follows it.
 */
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.GameManagement;

namespace Zorvik.Tests.Catalogs;

public sealed class ConditionTests : GameTest
{
    [Fact]
    public void StoredConditionValidatorStillRequiresAllConditions()
    {
        var validator = new ConditionValidator();
        // Without any conditions there is nothing that can fail, so the result is true.
        Assert.True(validator.EvaluateConditions());
        // The first condition matches the running platform. The second has no platform set and
        // holds only through its inversion.
        validator._conditions =
        [
            new PlatformCondition { _platform = Device.Platform, _uniqueId = "here" },
            new PlatformCondition { _invertCondition = true },
        ];
        Assert.True(validator.EvaluateConditions());

        ((IBeforeStore)validator).BeforeStore();
        // Only the byte array is handed over, so the loaded conditions must come from what
        // BeforeStore wrote. The true result below also needs the inversion to be stored, as the
        // second condition would fail without it.
        var loaded = new ConditionValidator { _conditionsByteArray = validator._conditionsByteArray };
        ((IAfterLoad)loaded).AfterLoad();
        Assert.True(loaded.EvaluateConditions());
        Assert.Equal("here", loaded._conditions[0].UniqueId);
        // Now the second condition fails while the first still holds, and one failure is enough to
        // make the whole result false.
        loaded._conditions[1].InvertCondition = false;
        Assert.False(loaded.EvaluateConditions());
    }

    [Fact]
    public void PolishExpressionEvaluatesPostfixFormulas()
    {
        // French writes decimals with a comma, so "0.5" is only read correctly if parsing ignores
        // the current culture. The old culture is restored even after a failure, so that it can't
        // affect later code.
        var culture = System.Globalization.CultureInfo.CurrentCulture;
        System.Globalization.CultureInfo.CurrentCulture = System.Globalization.CultureInfo.GetCultureInfo("fr-FR");
        try
        {
            // Operands are taken in the order they were written: "3 4 + 2 *" is (3 + 4) * 2 = 14,
            // and "0 5 -" is -5. $0 and $1 index the argument array, so "$0 $1 /" is 1 / 4.
            Assert.Equal(
                [14f, 6f, 0.25f, 1.4142135f, 0.5f, -5f],
                new[] { "3 4 + 2 *", "10 4 -", "$0 $1 /", "2 sqrt", " 0.5 ", "0 5 -" }.Select(static formula =>
                    PolishExpression.Evaluate(formula, [1f, 4f])
                )
            );
        }
        finally
        {
            System.Globalization.CultureInfo.CurrentCulture = culture;
        }
        // Two values remain without an operator to join them, which is an error rather than a
        // result of 1 or 2.
        Assert.Equal("Incorrect expression.", Assert.Throws<ArgumentException>(() => PolishExpression.Evaluate("1 2", [])).Message);
        Assert.Equal("Unsupported function: tan", Assert.Throws<ArgumentException>(() => PolishExpression.Evaluate("1 tan", [])).Message);
    }

    [Fact]
    public void ChampionshipDependsOnThePreviousOneOfItsPath()
    {
        // The 7 is listed twice, to show that the first position counts: its predecessor is 12,
        // not 30. A result of -1 stands both for the first championship and for an unknown one
        // such as 99.
        var path = new ProgressionPath { _championshipList = [12, 7, 30, 7] };
        Assert.Equal([7, -1, -1, 12], new[] { 30, 12, 99, 7 }.Select(path.GetDirectPathDependancyForChampionship));
        Assert.Equal(1, path.FindIndex(7));
        Assert.Equal(30, path.GetChampionship(2));
        Assert.Equal(-1, path.FindIndex(99));
    }

    [Fact]
    public void NumericConditionComparesNumbersAndDates()
    {
        // The expected values follow the numeric order of the enum. Together with the equal dates
        // below, they identify the kinds as equal, greater, greater or equal, less, and less or
        // equal, so reordering the enum breaks both lists.
        Assert.Equal(
            [false, false, false, true, true],
            Enum.GetValues<NumericCondition.NumericComparison>().Select(static kind => NumericCondition.EvaluateComparison(kind, 1f, 2f))
        );
        Assert.Equal(
            [true, false, true, false, true],
            Enum.GetValues<NumericCondition.NumericComparison>()
                .Select(static kind => NumericCondition.EvaluateDate(kind, default, default))
        );

        var before2000 = new NumericCondition
        {
            _validationType = NumericCondition.ValidationType.Date,
            _comparison = NumericCondition.NumericComparison.Less,
            _date = new DateTime(2000, 1, 1, 0, 0, 0, DateTimeKind.Utc),
        };
        Assert.False(before2000.Evaluate());
        before2000.InvertCondition = true;
        Assert.True(before2000.Evaluate());
    }

    /// <summary>No race is running, and no version was newly installed.</summary>
    [Fact]
    public void RaceAndUpdateConditionsAreFalseWithoutARaceOrUpdate()
    {
        Condition[] conditions = [new RaceCondition(), new UpdateCondition { _numberOfLaunch = 3 }];
        Assert.DoesNotContain(conditions, static condition => condition.Evaluate());
        foreach (Condition condition in conditions)
            condition.InvertCondition = true;
        // Both must become true, which shows that the false results above are real answers and not
        // early exits that skip the inversion.
        Assert.All(conditions, static condition => Assert.True(condition.Evaluate()));
    }

    [Fact]
    public void PayerConditionIsFalseWithoutPurchases()
    {
        Assert.True(new PayerCondition().Evaluate());
        Assert.False(new PayerCondition { _hasPaid = true }.Evaluate());
        // The limit of 1e9 hours is over 100,000 years, so the false result comes from the missing
        // purchase and not from its age.
        var recent = new PayerCondition { _validationType = PayerCondition.ValidationType.LastPurchase, _hoursSinceLastPayment = 1e9f };
        Assert.False(recent.Evaluate());
        recent.InvertCondition = true;
        Assert.True(recent.Evaluate());
        var affordable = new NumericCondition { _validationType = NumericCondition.ValidationType.CurrencyInWalletComparedToPurchasable };
        Assert.False(affordable.Evaluate());
        ExpectError("Purchase catalog is null!");
    }

    /// <summary>
    /// The first two rows differ only in crafting, which raises 0.72 to 0.9. The third changes part
    /// and premium together. The weights are the defaults of a newly created CraftingSettings, so
    /// changing those defaults changes the expected values.
    /// </summary>
    [Theory]
    [InlineData(1f, 0f, 0f, 0.72f)]
    [InlineData(1f, 1f, 0f, 0.9f)]
    [InlineData(0.5f, 1f, 1f, 0.55f)]
    public void CraftingInfluenceCombinesPartCraftingAndPremium(float part, float crafting, float premium, float influence) =>
        Assert.Equal(
            influence,
            DataAsset.Create<CraftingSettings>().ComputeInfluence(DynamicCharacteristic.Brake, part, crafting, premium),
            5
        );

    /// <summary>
    /// The player owns the cars 3 and 4 with the models 30 and 40. Despite their names, OwnCar checks models and OwnModel checks cars.
    /// </summary>
    [Theory]
    [InlineData(VehicleCondition.ValidationType.OwnCar, new[] { 30, 30, 40 }, true)]
    [InlineData(VehicleCondition.ValidationType.OwnCar, new[] { 30, 3 }, false)]
    [InlineData(VehicleCondition.ValidationType.OwnCar, new int[0], true)]
    [InlineData(VehicleCondition.ValidationType.OwnModel, new[] { 3, 4 }, true)]
    [InlineData(VehicleCondition.ValidationType.OwnModel, new[] { 40 }, false)]
    [InlineData(VehicleCondition.ValidationType.DiscoverCarDealer, new[] { 3 }, false)]
    [InlineData((VehicleCondition.ValidationType)9, new int[0], false)]
    public void VehicleConditionRequiresOwnedCarsOrModels(VehicleCondition.ValidationType type, int[] ids, bool holds)
    {
        var player = new QuorPlayerProfile();
        foreach (int car in new[] { 3, 4 })
            player.Vehicles.Add(new QuorProfile.QuorVehicleProfile { DescUniqueID = car, ModelDescUniqueID = car * 10 });
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        // Both lists get the same ids, so the type alone decides which one counts. Repeated ids
        // need only one owned car, and an empty list holds. An undefined type such as 9 fails even
        // with an empty list, but its result is still inverted below.
        var condition = new VehicleCondition
        {
            _validationType = type,
            _vehiclesToOwn = [.. ids],
            _modelsToOwn = [.. ids],
        };
        Assert.Equal(holds, condition.Evaluate());
        condition.InvertCondition = true;
        Assert.Equal(!holds, condition.Evaluate());
    }

    [Fact]
    public void WorkshopConditionRequiresAQuorPlayerProfile()
    {
        // The condition is inverted and still false: without a suitable profile, evaluation stops
        // before the inversion is applied. Once the profile is set, the same condition becomes
        // true.
        var condition = new WorkshopCondition { _invertCondition = true };
        Assert.False(condition.Evaluate());
        ExpectError("Player profile cast failed");
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile =
            new QuorPlayerProfile();
        Assert.True(condition.Evaluate());
        condition.InvertCondition = false;
        Assert.False(condition.Evaluate());
    }
}
