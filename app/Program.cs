Console.WriteLine("Kivo Racing");
