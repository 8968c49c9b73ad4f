#include "engine/net/net.h"
#include "engine/storage/UserFiles.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <sys/stat.h>
#include <boost/asio/read_until.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/asio/streambuf.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

#include <fstream>

namespace engine {
namespace {

using namespace net;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

const HttpReply& Ask(HttpRequest request) {
    static std::shared_ptr<const HttpReply> reply;
    reply = SendHttp(std::move(request));
    EXPECT_TRUE(Waited([] { return reply->IsDone(); }));
    return *reply;
}

template <class Stream>
void AnswerHttp(Stream& stream) {
    beast::flat_buffer buffer;
    http::request<http::string_body> request;
    http::read(stream, buffer, request);
    const std::string target(request.target());
    if (target == "/garbage") return void(asio::write(stream, asio::buffer(std::string("nonsense\r\n\r\n"))));
    if (target == "/silence") return void(http::read(stream, buffer, request));  // until the caller gives up
    http::response<http::string_body> reply(target == "/missing" ? http::status::not_found : http::status::ok, 11);
    if (target == "/long") reply.body() = std::string(5000, 'x');
    else
        reply.body() = std::string(request.method_string()) + " " + target + " " + std::string(request["Client-Id"]) +
                       " " + request.body();
    reply.prepare_payload();
    http::write(stream, reply);
}

TEST(Http, BringsRepliesAndNamesFailures) {
    const StandIn server([](tcp::socket caller) { AnswerHttp(caller); });
    const std::string here = "http://127.0.0.1:" + server.Port();
    const HttpReply& reply =
        Ask({.address = here + "/users?id=3#part", .method = "POST", .headers = {{"Client-Id", "me"}}, .body = "a=1"});
    EXPECT_TRUE(reply.Succeeded());
    EXPECT_EQ(reply.Body(), "POST /users?id=3 me a=1");
    EXPECT_EQ(Ask({.address = here}).Body(), "GET /  ");

    struct Case {
        HttpRequest request;
        int status;
        const char* failure;
    };
    const Case cases[] = {
        {{.address = here + "/missing"}, 404, "404 Not Found"},
        {{.address = here + "/garbage"}, 0, "bad"},
        {{.address = here + "/silence", .timeout = 0.05f}, 0, "timeout"},
        {{.address = here + "/long", .largestReply = 1000}, 0, "limit"},
        {{.address = "http://127.0.0.1:1/"}, 0, "refused"},
        {{.address = here, .headers = {{"A", "b\r\nC: d"}}}, 0, "one line"},
        {{.address = here, .method = "EAT"}, 0, "no method"},
        {{.address = "ftp://127.0.0.1/"}, 0, "no web address"},
        {{.address = "http://a b/"}, 0, "no web address"},
        {{.address = "http://me:pass@127.0.0.1/"}, 0, "no web address"},
        {{.address = ""}, 0, "no web address"},
    };
    for (const Case& c : cases) {
        const HttpReply& failed = Ask(c.request);
        EXPECT_FALSE(failed.Succeeded());
        EXPECT_EQ(failed.Status(), c.status) << c.request.address;
        EXPECT_THAT(failed.Failure(), HasSubstr(c.failure)) << c.request.address;
    }
}

TEST(Http, EncodesAddresses) {
    EXPECT_EQ(EncodeUrl("bits:read chat/ü~"), "bits%3Aread%20chat%2F%C3%BC~");
    EXPECT_EQ(DecodeUrl(EncodeUrl("bits:read chat/ü~")), "bits:read chat/ü~");
    EXPECT_EQ(DecodeUrl("100%"), "100%");
    EXPECT_EQ(DecodeUrl("%4"), "%4");
    EXPECT_EQ(DecodeUrl("%zz%41"), "%zzA");
}

/// A server's identity for "localhost" that vouches for itself.
struct Certificate {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();

    Certificate() {
        X509_set_version(certificate, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1,
                                   -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
        X509_add_ext(certificate, names, -1);
        X509_EXTENSION_free(names);
        X509_sign(certificate, key, EVP_sha256());
    }
    ~Certificate() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
};

TEST(Http, InsistsOnAValidCertificate) {
    const Certificate known, stranger;
    const auto file = TemporaryFolder() / "known.pem";
    FILE* out = std::fopen(file.c_str(), "w");
    PEM_write_X509(out, known.certificate);
    std::fclose(out);
    setenv("SSL_CERT_FILE", file.c_str(), 1);  // what this machine trusts, read at the first secure connection
    const auto serve = [](const Certificate& identity) {
        return [&identity](tcp::socket caller) {
            asio::ssl::context context(asio::ssl::context::tls_server);
            SSL_CTX_use_certificate(context.native_handle(), identity.certificate);
            SSL_CTX_use_PrivateKey(context.native_handle(), identity.key);
            asio::ssl::stream<tcp::socket> stream(std::move(caller), context);
            stream.handshake(asio::ssl::stream_base::server);
            AnswerHttp(stream);
        };
    };
    const StandIn honest(serve(known)), liar(serve(stranger));
    EXPECT_EQ(Ask({.address = "https://localhost:" + honest.Port()}).Body(), "GET /  ");
    EXPECT_THAT(Ask({.address = "https://localhost:" + liar.Port()}).Failure(), HasSubstr("certificate verify failed"));
    EXPECT_THAT(Ask({.address = "https://127.0.0.1:" + honest.Port()}).Failure(),
                HasSubstr("certificate verify failed"));
}

TEST(WebSocket, CarriesMessagesBothWays) {
    const StandIn server([](tcp::socket caller) {
        beast::websocket::stream<tcp::socket> socket(std::move(caller));
        socket.accept();
        for (;;) {
            beast::flat_buffer message;
            socket.read(message);
            const std::string text = beast::buffers_to_string(message.data());
            if (text == "bye") return socket.close(beast::websocket::close_code::normal);
            for (int i = 0; i < 2; ++i) socket.write(asio::buffer(text + std::to_string(i)));
        }
    });
    const std::string here = "ws://127.0.0.1:" + server.Port() + "/ws";
    WebSocket socket(here);
    socket.Send("a");  // before it is open
    socket.Send("b");
    std::vector<std::string> heard;
    EXPECT_TRUE(Waited([&] {
        for (std::string& message : socket.TakeMessages()) heard.push_back(std::move(message));
        return heard.size() == 4;
    }));
    EXPECT_THAT(heard, ElementsAre("a0", "a1", "b0", "b1"));
    EXPECT_TRUE(socket.IsOpen());
    socket.Send("bye");
    EXPECT_TRUE(Waited([&] { return socket.IsClosed(); }));
    EXPECT_EQ(socket.Failure(), "");

    WebSocket closing(here);
    closing.Close();  // while it is still opening
    EXPECT_TRUE(Waited([&] { return closing.IsClosed(); }));
    EXPECT_EQ(closing.Failure(), "");
    { WebSocket dropped(here); }
    WebSocket nobody("ws://127.0.0.1:1/");
    EXPECT_TRUE(Waited([&] { return nobody.IsClosed(); }));
    EXPECT_THAT(nobody.Failure(), HasSubstr("refused"));
}

TEST(LineConnection, ReadsWholeLinesAndNeverWaits) {
    std::atomic<bool> goOn = false;
    const StandIn server([&](tcp::socket caller) {
        asio::streambuf heard;
        asio::read_until(caller, heard, "\r\n");
        const auto say = [&](const std::string& text) { asio::write(caller, asio::buffer(text)); };
        std::string line(asio::buffers_begin(heard.data()), asio::buffers_end(heard.data()));
        if (line == "flood\r\n")
            for (;;) say(std::string(10000, 'x'));
        if (line == "chatter\r\n")
            for (;;) say("and another thing\n");
        say("you said " + line + "two\n\nhalf a ");
        Waited([&] { return goOn.load(); });
        say("line\nrest without an end");
    });
    const auto port = static_cast<std::uint16_t>(std::stoi(server.Port()));
    LineConnection chat("127.0.0.1", port);
    chat.Write("hello");
    std::string line;
    std::vector<std::string> lines;
    const auto read = [&] {
        while (chat.Read(line)) lines.push_back(line);
        return lines.size();
    };
    EXPECT_TRUE(Waited([&] { return read() == 3; }));
    EXPECT_TRUE(chat.IsOpen());
    goOn = true;
    EXPECT_TRUE(Waited([&] { return read(), chat.IsClosed(); }));
    EXPECT_THAT(lines, ElementsAre("you said hello", "two", "", "half a line"));
    EXPECT_EQ(chat.Failure(), "");

    LineConnection flood("127.0.0.1", port);
    flood.Write("flood");
    EXPECT_TRUE(Waited([&] { return !flood.Read(line) && flood.IsClosed(); }));
    EXPECT_THAT(flood.Failure(), HasSubstr("without an end"));
    LineConnection chatter("127.0.0.1", port);
    chatter.Write("chatter");
    int heard = 0;
    EXPECT_TRUE(Waited([&] {
        while (chatter.Read(line)) ++heard;  // a frame of the game
        return heard > 1000;
    }));
    LineConnection nobody("127.0.0.1", 1);
    EXPECT_TRUE(Waited([&] { return nobody.IsClosed(); }));
    EXPECT_THAT(nobody.Failure(), HasSubstr("refused"));
}

TEST(OneRequestListener, HearsOneBrowserOnThisMachine) {
    auto listener =
        std::make_unique<OneRequestListener>(0, "<h2>Done</h2>", HttpHeaders{{"Access-Control-Allow-Origin", "*"}});
    const std::uint16_t port = listener->Port();
    ASSERT_NE(port, 0);
    EXPECT_THAT(OneRequestListener(port, "").Failure(), HasSubstr("in use"));
    {
        asio::io_context context;  // somebody who isn't a browser doesn't end the waiting
        tcp::socket stray(context);
        stray.connect({asio::ip::address_v4::loopback(), port});
        asio::write(stray, asio::buffer(std::string("\x16\x03\x01\r\n\r\n")));
    }
    EXPECT_FALSE(listener->IsDone());
    asio::io_context context;  // nor does one who says nothing keep the browser waiting
    tcp::socket silent(context);
    silent.connect({asio::ip::address_v4::loopback(), port});
    EXPECT_EQ(
        Ask({.address = "http://127.0.0.1:" + std::to_string(port) + "/?state=1&token=a%2Fb", .timeout = 3}).Body(),
        "<h2>Done</h2>");
    EXPECT_TRUE(Waited([&] { return listener->IsDone(); }));
    EXPECT_EQ(listener->Failure(), "");
    EXPECT_EQ(listener->Query("token"), "a/b");
    EXPECT_EQ(listener->Query("tok"), "");
    EXPECT_EQ(Ask({.address = "http://127.0.0.1:" + std::to_string(port)}).Status(), 0);  // it has stopped listening
    listener = std::make_unique<OneRequestListener>(port, "");
    EXPECT_EQ(listener->Port(), port);  // the same place can be taken again at once
    listener.reset();
    EXPECT_TRUE(Waited(
        [&] { return Ask({.address = "http://127.0.0.1:" + std::to_string(port), .timeout = 0.1f}).Status() == 0; }));
}

class DesktopTest : public TestWorld, protected PretendedDesktop {};

TEST_F(DesktopTest, OpensWebAddressesAlone) {
    Pretend("xdg-open", "");
    EXPECT_TRUE(OpenInBrowser("https://example.org/?a=$(id)&b='c'"));
    EXPECT_EQ(Called(), "https://example.org/?a=$(id)&b='c'\n");
    ShowLogOnTerminal(false);
    for (const char* address : {"file:///etc/passwd", "--help", "", "https://a b"})
        EXPECT_FALSE(OpenInBrowser(address));
    EXPECT_TRUE(Complained("no web address"));
    setenv("PATH", UserFolder().c_str(), 1);
    std::filesystem::remove(UserFolder() / "xdg-open");
    ShowLogOnTerminal(false);
    EXPECT_FALSE(OpenInBrowser("https://example.org"));
    EXPECT_TRUE(Complained("xdg-utils"));
}

TEST_F(DesktopTest, ABrowserKeepsNoneOfTheGamesConnections) {
    // It may go on for hours, and would hold the port for the next sign-in.
    const OneRequestListener listener(0, "page");
    Pretend("xdg-open", "cd '" + UserFolder().string() + "'\n" +
                            "for f in /proc/$$/fd/*; do [ ${f##*/} -gt 2 ] && readlink $f; done > open.part\n"
                            "mv open.part open");
    EXPECT_TRUE(OpenInBrowser("https://example.org"));
    EXPECT_TRUE(Waited([] { return std::filesystem::exists(UserFolder() / "open"); }));
    EXPECT_THAT(ReadText(UserFolder() / "open"), Not(HasSubstr("socket")));
}

TEST_F(DesktopTest, OpensFoldersThatExist) {
    Pretend("xdg-open", "");
    EXPECT_TRUE(OpenFolder(UserFolder()));
    EXPECT_EQ(Called(), UserFolder().string() + "\n");
    ShowLogOnTerminal(false);
    EXPECT_FALSE(OpenFolder(UserFolder() / "elsewhere"));
    EXPECT_TRUE(Complained("no folder"));
}

TEST_F(DesktopTest, AsksForFilesWithWhatTheDesktopHas) {
    const FileQuestion question{.title = "Import", .several = true, .filters = {{"Pictures", {".png", ".jpg"}}}};
    Pretend("zenity", "echo /home/a b.png; echo /home/c.jpg");
    auto choice = AskForFile(question);
    EXPECT_TRUE(Waited([&] { return choice->IsDone(); }));
    EXPECT_THAT(choice->Files(), ElementsAre("/home/a b.png", "/home/c.jpg"));
    EXPECT_THAT(Called(),
                HasSubstr("--title=Import\n--multiple\n--file-filter=Pictures | *.[pP][nN][gG] *.[jJ][pP][gG]"));

    Pretend("zenity", "echo half; exit 1");  // cancelled
    choice = AskForFile(question);
    EXPECT_TRUE(Waited([&] { return choice->IsDone(); }));
    EXPECT_TRUE(choice->Files().empty() && choice->Failure().empty());
    Pretend("zenity", "exec sleep 60");
    choice = AskForFile(question);
    EXPECT_FALSE(choice->IsDone());
    choice.reset();  // closes it

    setenv("PATH", UserFolder().c_str(), 1);
    std::filesystem::remove(UserFolder() / "zenity");
    choice = AskForFile(question);
    EXPECT_TRUE(choice->IsDone());
    EXPECT_THAT(choice->Failure(), HasSubstr("zenity"));
}

TEST_F(DesktopTest, SecretsStayWithTheUser) {
    EXPECT_FALSE(Secrets::Has("token"));
    EXPECT_TRUE(Secrets::Set("token", "hidden") && Secrets::Set("other", "x"));
    EXPECT_EQ(Secrets::Get("token"), "hidden");
    struct stat facts {};
    ASSERT_EQ(stat((UserFolder() / "secrets.json").c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);
    Secrets::Remove("token");
    EXPECT_FALSE(Secrets::Has("token"));
    EXPECT_TRUE(Secrets::Has("other"));
    WriteFile(UserFolder() / "secrets.json", "{ \"other\": ");
    ShowLogOnTerminal(false);
    EXPECT_FALSE(Secrets::Has("other"));
    EXPECT_TRUE(Complained("damaged"));
}

}  // namespace
}  // namespace engine
