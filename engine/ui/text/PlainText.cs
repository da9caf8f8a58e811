namespace Engine;

/// <summary>Text without tags.</summary>
public class PlainText : TextGraphic
{
    protected override bool IsRich => false;
}
