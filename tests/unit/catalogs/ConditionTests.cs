using Zorvik.Catalogs;

namespace Zorvik.Tests.Catalogs;

public sealed class ConditionTests : GameTest
{
    [Fact]
    public void AllConditionsMustHoldAlsoAfterStorage()
    {
        var validator = new ConditionValidator();
        Assert.True(validator.EvaluateConditions());
        validator._conditions = [new PlatformCondition { _platform = Device.Platform, _uniqueId = "here" }, new PlatformCondition { _invertCondition = true }];
        Assert.True(validator.EvaluateConditions());

        ((IBeforeStore)validator).BeforeStore();
        var loaded = new ConditionValidator { _conditionsByteArray = validator._conditionsByteArray };
        ((IAfterLoad)loaded).AfterLoad();
        Assert.True(loaded.EvaluateConditions());
        Assert.Equal("here", loaded._conditions[0].UniqueId);
        loaded._conditions[1].InvertCondition = false;
        Assert.False(loaded.EvaluateConditions());
    }

    [Fact]
    public void FormulasAreReadFromLeftToRight()
    {
        var culture = System.Globalization.CultureInfo.CurrentCulture;
        System.Globalization.CultureInfo.CurrentCulture = System.Globalization.CultureInfo.GetCultureInfo("fr-FR");
        try
        {
            Assert.Equal([14f, 6f, 0.25f, 1.4142135f, 0.5f, -5f], new[] { "3 4 + 2 *", "10 4 -", "$0 $1 /", "2 sqrt", " 0.5 ", "0 5 -" }
                .Select(static formula => PolishExpression.Evaluate(formula, [1f, 4f])));
        }
        finally
        {
            System.Globalization.CultureInfo.CurrentCulture = culture;
        }
        Assert.Equal("Incorrect expression.", Assert.Throws<ArgumentException>(() => PolishExpression.Evaluate("1 2", [])).Message);
        Assert.Equal("Unsupported function: tan", Assert.Throws<ArgumentException>(() => PolishExpression.Evaluate("1 tan", [])).Message);
    }

    [Fact]
    public void AChampionshipWaitsForTheOneBeforeIt()
    {
        var path = new ProgressionPath { _championshipList = [12, 7, 30, 7] };
        Assert.Equal([7, -1, -1, 12], new[] { 30, 12, 99, 7 }.Select(path.GetDirectPathDependancyForChampionship));
        Assert.Equal((1, 30, -1), (path.FindIndex(7), path.GetChampionship(2), path.FindIndex(99)));
    }
}
