/// <summary>Shows a driver who is behind them.</summary>
public interface IFollowerAR
{
    SceneObject SceneObject { get; }

    void Init(RacerView renderView);
    void Activate();
    void Deactivate();
}
