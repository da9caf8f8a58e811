namespace Engine;

/// <summary>Text whose tags change colour, size and height, and put pictures between the letters.</summary>
public class Label : TextGraphic
{
    protected override bool IsRich => true;
}
