using Kelvo.Engine;

namespace JollyDish.Tests;

public sealed class AuthoredFilesTests : GameTest
{
    [Fact]
    public void Every_authored_file_loads_without_a_fault() => Assert.Empty(AuthoredCheck.Run());
}
