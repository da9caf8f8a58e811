using System.Diagnostics;
using System.Globalization;
using Zorvik.Benchmarks;

// Arguments: names, or parts of them, select benchmarks. --try only checks that they still work.
const string alone = "--alone";
const string trial = "--try";

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
switch (args)
{
    case [FirstPicture.Argument]:
        FirstPicture.Show();
        return 0;
    case [WholeStart.Argument, var folder]:
        WholeStart.StartRaces(folder);
        return 0;
    case [WholeStart.FirstFrameArgument, var folder]:
        WholeStart.ShowPicture(folder);
        return 0;
    case [WholeStart.LessonArgument, var folder]:
        WholeStart.StartTutorial(folder);
        return 0;
    case [alone, var name, var folder, .. var more]:
        Measuring.IsTrial = more is [trial];
        GameLoop.Start(new GameOptions { DataFolder = folder });
        var measurement = (IMeasurement)Activator.CreateInstance(FindAll().Single(type => type.Name == name))!;
        if (Measuring.IsTrial)
            _ = measurement.Measure().ToList();
        else
            Report.Print(name, measurement.Measure());
        GameLoop.Stop();
        return 0;
}

string[] how = args is [trial, ..] ? [trial] : [];
string[] words = args[how.Length..];
string[] names =
[
    .. FindAll()
        .Where(type => how is [] || !type.IsAssignableTo(typeof(ILongMeasurement)))
        .Select(static type => type.Name)
        .Where(name => words is [] || words.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)))
        .Order(StringComparer.Ordinal),
];
string[] broken =
[
    .. names
        .AsParallel()
        .AsOrdered()
        .WithDegreeOfParallelism(how is [trial] ? Environment.ProcessorCount : 1)
        .Where(name => !Succeeds(name)),
];
if (broken.Length > 0)
    Console.WriteLine($"FAILED benchmarks: {string.Join(", ", broken)}");
if (how is [trial])
    Console.WriteLine($"{names.Length - broken.Length} passed, {broken.Length} failed");
else
    Report.Keep(names.Except(broken));
return broken.Length > 0 ? 1 : 0;

static IEnumerable<Type> FindAll() =>
    typeof(IMeasurement)
        .Assembly.GetTypes()
        .Where(static type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IMeasurement)));

// Each benchmark runs in a process of its own, so that none is affected by an earlier one.
bool Succeeds(string name)
{
    string folder = Directory.CreateTempSubdirectory("kivo-bench-").FullName;
    using Process measuring = Process.Start(Environment.ProcessPath!, [alone, name, folder, .. how]);
    measuring.WaitForExit();
    Directory.Delete(folder, recursive: true);
    return measuring.ExitCode == 0;
}
