using Vellmarch;

// Nothing here needs the game's other assemblies. Without one of them, the run ends before its first line, where it could tell nobody.
try
{
    return Run.Begin(args);
}
catch (Exception problem) when (MissingFiles.AreBehind(problem))
{
    SystemMessage.Show("Vellmarch", $"Vellmarch cannot start: {MissingFiles.Advice}\n\n{problem.Message}");
    return 1;
}
