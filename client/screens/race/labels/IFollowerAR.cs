/// <summary>Tells a driver who is right behind him.</summary>
public interface IFollowerAR
{
    SceneObject SceneObject { get; }

    void Init(RacerView renderView);
    void Activate();
    void Deactivate();
}
