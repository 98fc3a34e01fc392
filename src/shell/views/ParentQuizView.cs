using Kelvo.ToolKit.Shell;

namespace Kelvo.Platform.Ui;

/// <summary>The questions to parents.</summary>
public sealed class ParentQuizView : View;
