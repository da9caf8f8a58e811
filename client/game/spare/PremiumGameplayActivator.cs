/// <summary>Shows what belongs to the game's free form, and hides what belongs to the one that is paid for.</summary>
public sealed class PremiumGameplayActivator : Component
{
    [Authored(Optional = true)] internal SceneObject[] _activatedOnPremiumGameplay = [];
    [Authored(Optional = true)] internal SceneObject[] _activatedOnFreemiumGameplay = [];

    /// <summary>Desktop players play the free form, as all others do.</summary>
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
        foreach (SceneObject one in objects) one.SetActive(isActive);
    }
}
