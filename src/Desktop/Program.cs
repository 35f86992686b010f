Console.WriteLine("Bistro");
