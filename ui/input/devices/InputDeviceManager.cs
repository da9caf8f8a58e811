namespace Zorvik.Inputs;

/// <summary>Detects devices of one kind and attaches them to the input manager.</summary>
public abstract class InputDeviceManager
{
    protected readonly List<InputDevice> _devices = [];

    public abstract void Update(ulong updateTick, float deltaTime);
    public abstract void RefreshDeviceList();

    public virtual void Destroy() => _devices.Clear();
}
