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
        Assert.Equal(
            (hasTyres, isRough, isRough, isRough, isRough),
            (
                rows.Tires.ActiveSelf,
                rows.RallyTires.ActiveSelf,
                rows.Suspension.ActiveSelf,
                rows.Transmission.ActiveSelf,
                car._offroadLogo.ActiveSelf
            )
        );
        Assert.Equal(
            (true, false, true),
            (car._noDataText.SceneObject.ActiveSelf, car._mainPanel.ActiveSelf, car._headerContent.ActiveSelf)
        );
        Assert.Same(car._roadTypeBackgrounds[(int)road], car._background.Sprite);
    }
}
