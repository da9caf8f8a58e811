namespace Engine;

/// <summary>Text as it stands, without tags.</summary>
public class PlainText : TextGraphic
{
    protected override bool IsRich => false;
}
