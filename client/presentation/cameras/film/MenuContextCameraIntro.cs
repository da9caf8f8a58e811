using Zorvik.UI;

/// <summary>The context of the cinematic at the start of a level. The player can skip the cinematic, but can't go back.</summary>
public sealed class MenuContextCameraIntro : MenuContext
{
    public MenuContextCameraIntro(BaseUIHandler? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_IsModal, IsBackable) = (true, false);
}
