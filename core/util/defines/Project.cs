namespace Zorvik.Defines;

/// <summary>The games that use this code.</summary>
public enum Project
{
    Brenik = 0,
    Kivo = 1,
    None = 2,
}
