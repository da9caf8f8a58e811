using Reach;

if (args.Any(static arg => arg.StartsWith('-')))
{
    Console.WriteLine(
        """
        Counts the lines of code that the running game never reaches: lines that only the visual scenes reach, lines that only the tests
        reach, and lines that nothing reaches.

        scripts/unreached              prints a row for each folder with such lines
        scripts/unreached FOLDER...    prints a row for each file, for example in client/economy
        scripts/unreached FILE         prints the methods of a file with their lines

        Code that the game might call counts as reached. Methods that are only found by a name that is put together at run time count as
        unreached, and so do static methods that are only found by name. An unreached file may still declare types that other code uses.
        """
    );
    return 0;
}

var build = new Build();
var walk = new Walk(build);
walk.Follow(Runner.Game, Starts.OfGame(build));
walk.Follow(Runner.Scenes, Starts.OfAll(build.Scenes));
walk.Follow(Runner.Tests, build.Tests.SelectMany(Starts.OfAll));

string[] places = [.. args.Select(static arg => Path.GetRelativePath(".", Path.TrimEndingDirectorySeparator(arg)))];
var chosen = new SourceLines(build, walk)
    .Files.Where(file => file.Value.Count > 0 && (places.Length == 0 || places.Any(place => IsIn(file.Key, place))))
    .ToList();
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"There is no code of the game in {string.Join(' ', args)}");
    return 1;
}
if (places.Length == 1 && chosen[0].Key == places[0])
    Report.PrintMethods(chosen[0].Value);
else
    Report.PrintTable(chosen.GroupBy(file => places.Length == 0 ? FolderOf(file.Key) : file.Key, static file => file.Value));
return 0;

static bool IsIn(string file, string place) => place == "." || file == place || file.StartsWith(place + "/", StringComparison.Ordinal);

// Returns the first two levels of the file's folder, such as client/economy.
static string FolderOf(string file) => string.Join('/', file.Split('/').SkipLast(1).Take(2));
