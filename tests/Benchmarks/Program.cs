using Bistro.Benchmarks;

Console.WriteLine($"Server time of a \"state\" reply: {StateReply.Milliseconds():0.000} ms");
DrawingBenchmark.Run();
