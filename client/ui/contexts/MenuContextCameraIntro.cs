using Zorvik.UI;

/// <summary>A film that opens a level has the focus. Nothing leads back out of it.</summary>
public sealed class MenuContextCameraIntro : MenuContext
{
    public MenuContextCameraIntro(BaseUIHandler? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
