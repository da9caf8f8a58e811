namespace Zorvik.Vehicle;

/// <summary>The boost of an engine that has a turbo.</summary>
public sealed class TurboCompressor(Engine engine)
{
    public Engine Engine => engine;
    public float PressureCoefficient => 1f;

    public void Start() { }
    public void Update(float deltaTime) { }
}
