using System.Collections.Concurrent;

namespace Engine;

/// <summary>The id of a shader property. Create it once to avoid looking up the name at each access.</summary>
public readonly record struct PropertyId(int Number)
{
    private static readonly ConcurrentDictionary<string, int> _numbers = new();
    private static readonly ConcurrentDictionary<int, string> _names = new();

    public string Name => _names.GetValueOrDefault(Number, "");

    public static implicit operator PropertyId(string name) => new(_numbers.GetOrAdd(name, static name =>
            {
                lock (_names)
                {
                    int number = _names.Count + 1;
                    _names[number] = name;
                    return number;
                }
            }));

    public static implicit operator PropertyId(int number) => new(number);

    public static implicit operator int(PropertyId id) => id.Number;
}
