using Kivo;

if (args is ["--check", var folder]) return SelfCheck.Run(folder);

Console.WriteLine("Kivo Racing");
return 0;
