using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

/// <summary>Tests the catch-up boost and DRS, which are never active together.</summary>
public sealed class CatchUpBoostTests : GameTest
{
    private readonly CarDynamics _car;
    private readonly DuelRaceMode _duel = new SceneObject("duel").AddComponent<DuelRaceMode>();
    private readonly CatchUpBoost _boost = new();
    private readonly UIKivoSpecialCommand _button = new SceneObject("button").AddComponent<UIKivoSpecialCommand>();

    public CatchUpBoostTests()
    {
        _car = RoadCar.MakeUnplaced(instantiate: static car => car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null));
        RoadCar.Place(_car, Vector3.Zero, 0f, RoadCar.MakePlain());
        _duel.MainRacer = new Racer(
            _duel,
            _car.GetComponent<Actor>(),
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        CatchUpBoostSettings settings = CatchUpBoostSettings.Instance;
        settings.AeroDampingCoefficient = -0.1f;
        settings.ExtraTorqueScale = 0.05f;
        var drs = new DRS();
        drs.Initialize(_duel, _button);
        _boost.Initialize(_duel);
        ExpectError("Can't find HUD");
        _boost.Follow(drs);
    }

    /// <param name="events">
    /// The events in order. A number is the rival's lead in seconds; a single "+" or "-" opens or closes the wing (DRS).
    /// </param>
    /// <param name="torque">The extra torque, 0.05 from the boost or 0.2 from the open wing.</param>
    [Theory]
    [InlineData("3", 0f)]
    [InlineData("3.1", 0.05f)]
    [InlineData("3.1 2", 0.05f)]
    [InlineData("3.1 1.9", 0f)]
    [InlineData("-5", 0f)]
    [InlineData("3.1 +", 0.2f)]
    [InlineData("3.1 + 4 1", 0.2f)]
    [InlineData("3.1 + -", 0f)]
    [InlineData("3.1 + - 4", 0.05f)]
    public void DriverFarBehindGetsExtraTorqueUnlessDrsIsOpen(string events, float torque)
    {
        foreach (string happens in events.Split(' '))
        {
            if (happens == "+")
                _button.EngageDRS();
            else if (happens == "-")
                _button.TryDisengageDRS();
            else
                _boost.UpdateForGap(float.Parse(happens, System.Globalization.CultureInfo.InvariantCulture));
        }
        Assert.Equal(torque, _car.Engine.ExtraTorqueScale);
        Assert.Equal(torque == 0.05f ? -0.1f : torque * -1f, _car.FourWheelElement.ExtraAeroDampingScale);
        _button.TryDisengageDRS();
        _boost.Reset();
        Assert.Equal((0f, 0f), (_car.Engine.ExtraTorqueScale, _car.FourWheelElement.ExtraAeroDampingScale));
    }
}
