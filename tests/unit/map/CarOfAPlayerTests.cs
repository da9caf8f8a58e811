using Zorvik.Assets.WorldMap;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.WorldMap;

/// <summary>The car with which another player has raced, as shown on their card.</summary>
public sealed class CarOfAPlayerTests : GameTest
{
    /// <summary>The road type decides which parts are shown. For an unknown car, a text replaces the data.</summary>
    [Theory]
    [InlineData(RoadType.Normal, true, false)]
    [InlineData(RoadType.OffRoad, false, true)]
    [InlineData(RoadType.Circuit, false, false)]
    public void CarStatsMenuShowsOnlyPartsForTheRoadType(RoadType road, bool hasTyres, bool isRough)
    {
        TestTexts.Load([
            .. PlayerCard.Texts.Concat(RaceChoice.Texts).Select(static text => (text.Id, text.English)),
            ("GARAGE_SPEED", "Top speed"),
            ("COMMON_BACK", "Back"),
        ]);
        CarStatsMenu car = PlayerCard.Make()._carStats!;
        car.ShowContent(false);
        car.ShowHeader(false);
        car.SceneObject.SetActive(true);
        car.Init(vehicleProfile: null, playerProfile: null, road);
        MechanicalStatsSceneObjects rows = car._mechStatsObjects;
        Assert.Equal(hasTyres, rows.Tires.ActiveSelf);
        Assert.Equal(isRough, rows.RallyTires.ActiveSelf);
        Assert.Equal(isRough, rows.Suspension.ActiveSelf);
        Assert.Equal(isRough, rows.Transmission.ActiveSelf);
        Assert.Equal(isRough, car._offroadLogo.ActiveSelf);
        Assert.True(car._noDataText.SceneObject.ActiveSelf);
        Assert.False(car._mainPanel.ActiveSelf);
        Assert.True(car._headerContent.ActiveSelf);
        Assert.Same(car._roadTypeBackgrounds[(int)road], car._background.Sprite);
    }
}
