using System.Text;

namespace Zorvik.Inputs;

/// <summary>Mouse and touch input of the game's menus.</summary>
public abstract class ZorvikPointerInputModule : PointerInputModule
{
    public const int kMouseLeftId = LeftButtonId;
    public const int kMouseRightId = RightButtonId;
    public const int kMouseMiddleId = MiddleButtonId;

    protected void ProcessPointers()
    {
        if (!ProcessTouches() && Input.HasMouse)
            ProcessMouse();
    }

    public override string ToString()
    {
        var text = new StringBuilder($"<b>Pointer Input Module of type: </b>{GetType()}\n");
        foreach (PointerEventData pointer in Pointers)
            text.Append($"<B>Pointer:</b> {pointer.Id}\n{pointer}\n");
        return text.ToString();
    }
}
