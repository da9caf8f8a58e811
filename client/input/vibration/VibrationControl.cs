namespace Zorvik.Inputs;

/// <summary>Shakes the motors of one device.</summary>
public class VibrationControl
{
    public virtual void Create(InputDevice owner)
    {
    }

    public virtual void Destroy()
    {
    }

    public virtual void Update(float deltaTime)
    {
    }
}
