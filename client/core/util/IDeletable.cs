namespace Zorvik.Common;

/// <summary>Lets go of what an object holds when its owner is done with it. It isn't used again afterwards.</summary>
public interface IDeletable
{
    void Delete();
}
