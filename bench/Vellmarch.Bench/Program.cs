using System.Reflection;
using BenchmarkDotNet.Running;

// Without arguments it asks what to measure; "--filter *" measures everything.
BenchmarkSwitcher.FromAssembly(Assembly.GetExecutingAssembly()).Run(args);
