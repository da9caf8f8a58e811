namespace Zorvik.MemoryProfiler;

/// <summary>Passes a tree to several formatters.</summary>
public sealed class MetaFormater : IFormater
{
    private readonly List<IFormater> _formaters = [];

    public List<IFormater> Formaters => _formaters;

    public override void PushItem(Item item) => _formaters.ForEach(each => each.PushItem(item));

    public override void PushItem(ItemRef itemRef) => _formaters.ForEach(each => each.PushItem(itemRef));

    public override void PushItem(string? text) => _formaters.ForEach(each => each.PushItem(text));

    public override void PopItem() => _formaters.ForEach(static each => each.PopItem());

    public override void Close() => _formaters.ForEach(static each => each.Close());
}
