namespace Kelvo.ToolKit.Shell;

public sealed class BoolParameter(string name) : AnalyticsParameter<bool>(name);
