using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class AuthoredFilesTests
{
    [Fact]
    public void Every_authored_file_loads_without_a_fault()
    {
        Statics.ResetAll();
        TypeRegistry.Register(System.Reflection.Assembly.Load("JollyDish"));
        Assert.Empty(AuthoredCheck.Run());
    }
}
