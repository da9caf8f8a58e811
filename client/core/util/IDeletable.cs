namespace Zorvik.Common;

/// <summary>An object that releases its resources when its owner no longer needs it. It can't be used afterwards.</summary>
public interface IDeletable
{
    void Delete();
}
