using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Tests.Events;

/// <summary>Prices and appearance of the map's daily events.</summary>
public sealed class FlashEventTests : EngineTest
{
    [Theory]
    [InlineData(-20, 1)]
    [InlineData(30, 1)]
    [InlineData(126, 3)]
    public void EachStartedMinuteCountsAsATimeUnit(int seconds, int units) =>
        Assert.Equal(units, FlashEventTools.ComputeTimeUnits(TimeSpan.FromSeconds(seconds)));

    [Fact]
    public void EventColourFollowsItsVehicleClasses()
    {
        EventColorDatabase colors = DataAsset.Create<EventColorDatabase>();
        colors._eventClassColors[4] = Color.Red;
        colors._eventSubClassColors[1] = Color.Green;
        colors._raceSubClassColors[1] = Color.Blue;
        var shown = new DailyEventSolo();
        Assert.Equal(Color.White, colors.GetColorForEvent(shown));
        shown.VehicleSubClasses.AddByte(SubClass.A2);
        Assert.Equal(Color.Green, colors.GetColorForEvent(shown));
        Assert.Equal(Color.Blue, colors.GetColorForRace(shown));
        shown.VehicleClasses.AddByte(Class.Classics);
        Assert.Equal(Color.Red, colors.GetColorForEvent(shown));
    }

    /// <summary>Without a player profile, buying another attempt or new events fails immediately.</summary>
    [Fact]
    public void BuyingARetryOrNewDailyEventsFailsWithoutAPlayerProfile()
    {
        List<bool> heard = [];
        FlashEventTools.Retry(new DailyEventSolo(), heard.Add);
        FlashEventTools.Reroll(new DailyEventSolo(), () => heard.Add(true), heard.Add);
        Assert.Equal([false, false], heard);
        for (int i = 0; i < 2; i++)
            ExpectError("Player profile cast failed");
    }
}
