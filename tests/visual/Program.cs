GameLoop.Start(new GameOptions { HasWindow = true, ReportDrawingFaults = true });
for (int i = 0; i < 10; i++) GameLoop.Step();
Console.WriteLine($"{Screen.Width} x {Screen.Height} at {Screen.Dpi}, safe {Screen.SafeArea}");
GameLoop.Stop();
