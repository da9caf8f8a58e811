/// <summary>One car in a race, as the race sees it.</summary>
public sealed class Racer(SceneObject racerSceneObject)
{
    private readonly SceneObject _racerSceneObject = racerSceneObject;

    /// <summary>Its cameras and controllers hang below this.</summary>
    public Transform Transform => _racerSceneObject.Transform;

    /// <summary>None for those that no part of the screen follows.</summary>
    public RacerView? View { get; set; }
}
