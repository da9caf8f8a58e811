using Zorvik.UI;

/// <summary>The context of a cinematic at the start of a level. The player can't leave it.</summary>
public sealed class MenuContextCameraIntro : MenuContext
{
    public MenuContextCameraIntro(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
