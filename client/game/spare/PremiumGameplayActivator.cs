/// <summary>Shows the objects of the free version and hides the objects of the paid version.</summary>
public sealed class PremiumGameplayActivator : Component
{
    [Authored]
    internal SceneObject[] _activatedOnPremiumGameplay = [];

    [Authored]
    internal SceneObject[] _activatedOnFreemiumGameplay = [];

    /// <summary>Always false: all players have the free version.</summary>
    public static bool IsPremium => false;

    protected override void OnEnable()
    {
        EnablePremium(IsPremium);
        EnableFreemium(!IsPremium);
    }

    public void EnablePremium(bool enable) => SetActive(_activatedOnPremiumGameplay, enable);

    public void EnableFreemium(bool enable) => SetActive(_activatedOnFreemiumGameplay, enable);

    private static void SetActive(SceneObject[] objects, bool isActive)
    {
        foreach (SceneObject one in objects)
            one.SetActive(isActive);
    }
}
