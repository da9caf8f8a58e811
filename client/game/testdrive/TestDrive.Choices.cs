namespace Zorvik.Driving;

// What the player decides, by key or by button.
public sealed partial class TestDrive
{
    public void ChooseNext() => Choose(_chosen + 1);
    public void ChoosePrevious() => Choose(_chosen - 1);

    /// <summary>Takes the wheel of the chosen car.</summary>
    public void Begin()
    {
        if (_state != State.Choosing || IsPaused) return;
        _state = State.Driving;
        _timer = new LapTimer(_line, _car!.Dynamics.Position);
        _ghost = new LapGhost(_car.Dynamics, Build(isHero: false).Dynamics, _timer);
        _controls.Car = _car.Dynamics;
        _car.Dynamics.Inputs = _controls;
        _car.Dynamics.EventHandler += OnCarEvent;
        _car.SceneObject.GetComponent<CarSounds>()!.IsDriven = true;
        _car.SceneObject.AddComponent<PadRumble>();
        _car.SceneObject.AddComponent<RescueLook>();
        _camera.Follow(_car.Dynamics, _controls);
        _hud.Show(_car.Dynamics, _timer, _line, _controls);
        _choice.Hide();
    }

    /// <summary>Back to the grid, in the same car.</summary>
    public void Restart()
    {
        if (_state != State.Driving) return;
        _car!.Restart();
        _timer!.Restart(_car.Dynamics.Position);
        _camera.Jump();
    }

    private void Choose(int number)
    {
        if (_state != State.Choosing || IsPaused) return;
        _chosen = (number + _cars.Length) % _cars.Length;
        if (_car is not null) DestroyNow(_car.SceneObject);
        _car = Build(isHero: true);
        _choice.Show(_cars[_chosen], _car.SceneObject.Transform);
    }

    private DrivenCar Build(bool isHero)
    {
        byte[] description = _data[_chosen].Resource!.LoadAssetFromAssetBundle<TextAsset>("description")!.Bytes;
        DrivenCar car = DrivenCar.Build((SceneObject)_models[_chosen].Asset!, description, _surfaces, _racingLines, _line.Grid.GetChild(0),
            isHero);
        car.SceneObject.Transform.SetParent(Transform, keepWorldPlace: true);
        return car;
    }
}
