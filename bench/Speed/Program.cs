using BenchmarkDotNet.Running;
using Vellmarch.Bench.Data;

SampleTables.Write();
BenchmarkSwitcher.FromAssembly(typeof(SampleTables).Assembly).Run(args);
