using System.Globalization;
using Zorvik.Benchmarks;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is [FirstPicture.Argument])
{
    FirstPicture.Show();
    return;
}
if (args is [WholeStart.Argument, var folderOfStart])
{
    WholeStart.Play(folderOfStart);
    return;
}
if (args is [WholeStart.PictureArgument, var folderOfPicture])
{
    WholeStart.ShowPicture(folderOfPicture);
    return;
}
if (args is [WholeStart.LessonArgument, var folderOfLesson])
{
    WholeStart.Learn(folderOfLesson);
    return;
}
IEnumerable<Type> types = typeof(IMeasurement).Assembly.GetTypes()
    .Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IMeasurement)))
    .Where(type => args.Length == 0 || args.Any(word => type.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
    .OrderBy(type => type.Name, StringComparer.Ordinal);

foreach (Type type in types)
{
    string folder = Directory.CreateTempSubdirectory("kivo-bench-").FullName;
    GameLoop.Start(new GameOptions { DataFolder = folder });
    foreach (Figure figure in ((IMeasurement)Activator.CreateInstance(type)!).Measure())
        Console.WriteLine($"{figure.Name,-60} {figure.Value,12:0.###} {figure.Unit}");
    GameLoop.Stop();
    Directory.Delete(folder, recursive: true);
}
